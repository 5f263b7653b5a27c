/*
 * Passes the public physics calls of a game on to its PhysicsWorld and keeps the table of layers
 * that meet. The table is filled before the world is made, and a change of it is followed by a
 * refresh, because the world turns it into Bullet's filter masks when an object enters.
 */
#include "platform/physics/physics.h"

#include "platform/engine.h"
#include "platform/physics/physicsWorld.h"

namespace platform {

PhysicsWorld& worldOf(const Component& component) {
    return *component.engine().physics.world_;
}

Physics::Physics(Engine& engine) : engine_(engine) {
    for (LayerMask& layers : meets_) layers = allLayers;
    world_ = std::make_unique<PhysicsWorld>(*this);
}

Physics::~Physics() = default;

RayHit Physics::raycast(const vec3& origin, const vec3& direction, float length, LayerMask layers, Triggers triggers,
                        const SceneObject* except) const {
    return world_->raycast(origin, direction, length, layers, triggers, except);
}

void Physics::raycast(std::span<const Ray> rays, std::span<RayHit> hits, LayerMask layers, Triggers triggers,
                      const SceneObject* except) const {
    world_->raycast(rays, hits, layers, triggers, except);
}

std::vector<Collider*> Physics::overlapSphere(const vec3& centre, float radius, LayerMask layers,
                                              Triggers triggers) const {
    return world_->overlapSphere(centre, radius, layers, triggers);
}

// Both layers must lie in 0 to 31. Both halves of the table are written, so the answer does not
// depend on the order of the two layers.
void Physics::setCollides(int layerA, int layerB, bool collides) {
    auto set = [collides](LayerMask& layers, int layer) {
        if (collides)
            layers |= layerBit(layer);
        else
            layers &= ~layerBit(layer);
    };
    set(meets_[layerA], layerB);
    set(meets_[layerB], layerA);
    // Objects already in the world still carry masks made from the old table.
    world_->refreshAll();
}

void Physics::ignore(Collider& a, Collider& b) {
    world_->ignore(a, b);
}

int Physics::pairCount() const {
    return world_->pairCount();
}

void Physics::showTruePoses() {
    world_->showTruePoses();
}
void Physics::step() {
    world_->step();
}
void Physics::showPosesBetween(float share) {
    world_->showPosesBetween(share);
}

}  // namespace platform
