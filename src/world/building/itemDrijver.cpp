#include "world/building/itemDrijver.h"

#include "core/layers.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"

namespace game {

void itemDrijver::triggerWater() {
    body_ = get<platform::RigidBody>();
    if (isInWater || !body_) return;
    isInWater = true;
    savedDrag_ = body_->drag;
    savedAngDrag_ = body_->angularDrag;
    body_->drag = 10;
    body_->angularDrag = 20;
    object().setLayer(floater);  // or several of them would pen a swimmer in
    SceneObject* splash = scene().spawn(engine().resources.load("effects/splash"), object().position());
    waterParticles_ = splash ? splash->get<platform::ParticleSystem>() : nullptr;
    if (!waterParticles_) return;
    waterParticles_->rate = 5;
    waterParticles_->area = {0.4f, 0.4f, 0};
}

/// Its piece of the map is laid anew, and it stands there dry.
void itemDrijver::onEnable() {
    if (!isInWater || !body_) return;
    isInWater = false;
    object().setLayer(defaultLayer);
    body_->drag = savedDrag_;
    body_->angularDrag = savedAngDrag_;
}

void itemDrijver::onDisable() {
    if (waterParticles_) waterParticles_->object().destroy();
}

void itemDrijver::onFrame() {
    if (!isInWater || !waterParticles_) return;
    const vec3 place = object().position();
    waterParticles_->object().setPosition({place.x, waterLevel + 0.1f, place.z});
}

/// Its foot and its top both seek the surface, so that what is long lies on the water.
void itemDrijver::onPhysicsStep() {
    if (!isInWater || !body_) return;
    const vec3 foot = object().position(), top = 2.0f * body_->centreOfMass() - foot;
    for (const vec3& end : {foot, top})
        body_->addForceAt({0, body_->mass() * (waterLevel + floatLevel - end.y) * 20, 0}, end);
}

}  // namespace game
