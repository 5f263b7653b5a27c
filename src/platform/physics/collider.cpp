/*
 * Ties a collider to the physics world of its object: enabling adds it, disabling removes it, and
 * a new material, layer or parent has it replaced. Until state_ exists, such changes only stay in
 * the fields.
 */
#include "platform/physics/collider.h"

#include "platform/physics/physicsWorld.h"

namespace platform {

Collider::Collider(Role role) : role_(role) {}
// Defaulted here because unique_ptr needs the complete State to delete it.
Collider::~Collider() = default;

void Collider::setMaterial(const PhysicMaterial* material) {
    if (material == material_) return;
    material_ = material;
    reshape();
}

void Collider::reshape() {
    if (state_) worldOf(*this).replace(*this);
}

RigidBody* Collider::body() const {
    // Without state_ no body is on record, so the object and its ancestors are searched instead.
    if (!state_) return object().getInParents<RigidBody>();
    worldOf(*this).settle();
    return state_->body;
}

SceneObject& Collider::bodyObject() const {
    RigidBody* holder = body();
    return holder ? holder->object() : object();
}

vec3 Collider::centre() const {
    return object().toWorld(localCentre());
}

bool Collider::contains(const vec3& point) const {
    return worldOf(*this).contains(*this, point);
}

void Collider::onEnable() {
    worldOf(*this).add(*this);
}
void Collider::onDisable() {
    worldOf(*this).remove(*this);
}
void Collider::onLayerChange() {
    reshape();
}
void Collider::onNewParent() {
    reshape();
}

void Collider::onMoved(SceneObject& origin, Mover mover) {
    if (state_) worldOf(*this).moved(*this, origin, mover);
}

}  // namespace platform
