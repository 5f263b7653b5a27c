/*
 * Makes an item float once triggerWater has been called: the body gets strong drag, each physics
 * step pushes it towards its floating height, and a splash follows it on the surface. The next
 * activation puts the saved drag back.
 */
#include "vehicles/itemDrijver.h"

#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"

namespace game {

void itemDrijver::triggerWater() {
    body = get<platform::RigidBody>();
    // A second call while afloat would save the water's drag of 10 and 20 as the item's own.
    if (isInWater || !body) return;
    isInWater = true;
    savedDrag = body->drag;
    savedAngDrag = body->angularDrag;
    body->drag = 10;
    body->angularDrag = 20;
    SceneObject* splash = scene().spawn(engine().resources.load("effects/splash"), object().position());
    waterParticles = splash ? splash->get<platform::ParticleSystem>() : nullptr;
    if (!waterParticles) return;
    waterParticles->rate = 5;
    waterParticles->area = {0.4f, 0.4f, 0};
}

/// Its piece of the map is laid anew, and it stands there dry.
void itemDrijver::onEnable() {
    if (!isInWater || !body) return;
    isInWater = false;
    body->drag = savedDrag;
    body->angularDrag = savedAngDrag;
}

void itemDrijver::onDisable() {
    if (waterParticles) waterParticles->object().destroy();
}

void itemDrijver::onFrame() {
    if (!isInWater || !waterParticles) return;
    const vec3 place = object().position();
    waterParticles->object().setPosition({place.x, waterLevel + 0.1f, place.z});
}

void itemDrijver::onPhysicsStep() {
    if (!isInWater || !body) return;
    // Works like a spring: half a unit too low gives an upward acceleration of 20, and above the
    // floating height the force pulls down. The mass factor makes light and heavy items move
    // alike.
    const float depth = waterLevel + floatLevel - object().position().y;
    body->addForce({0, body->mass() * depth * 40, 0});
}

}  // namespace game
