/*
 * Hangs the sand on a vehicle and destroys it four seconds after setup, or three after stop if
 * that comes first: one until emission ends, two more for the last grains.
 */
#include "vehicles/sandParticlesOnVehicle.h"

#include "platform/render/particleSystem.h"

namespace game {

void sandParticlesOnVehicle::setup(SceneObject& objectToFollow) {
    object().setParent(&objectToFollow, false);
    object().setLocalPosition(vec3(0));
    delay(&sandParticlesOnVehicle::destroyObject, 4);
}

void sandParticlesOnVehicle::stop() {
    if (auto* particles = get<platform::ParticleSystem>()) particles->looping = false;
    delay(&sandParticlesOnVehicle::dryUp, 1);
}

void sandParticlesOnVehicle::dryUp() {
    if (auto* particles = get<platform::ParticleSystem>()) particles->emitting = false;
    delay(&sandParticlesOnVehicle::destroyObject, 2);
}

}  // namespace game
