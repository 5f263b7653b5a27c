/*
 * Makes dust fly about a vehicle from its entering the heap until it leaves, and pays the coins
 * when the player's car drives out. The dust is not remembered here: on leaving it is found again
 * by its tag on the vehicle.
 */
#include "vehicles/havenStortTrigger.h"

#include "core/runScreen.h"
#include "platform/physics/rigidBody.h"
#include "vehicles/healthManager.h"
#include "vehicles/sandParticlesOnVehicle.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

// A vehicle has several colliders, but only one of them is its own: it counts once.

void havenStortTrigger::onTrigger(Collider& other) {
    SceneObject& vehicle = other.object();
    if (!vehicle.get<vehiclePhysics>() || !vehicle.get<platform::RigidBody>()) return;
    SceneObject* dust = scene().spawn(particlePrefab);
    if (auto* particles = dust ? dust->get<sandParticlesOnVehicle>() : nullptr) particles->setup(vehicle);
}

void havenStortTrigger::onTriggerExit(Collider& other) {
    constexpr int found = 2;  // coins
    SceneObject& vehicle = other.object();
    if (!vehicle.get<vehiclePhysics>()) return;
    const auto* health = vehicle.get<healthManager>();
    auto* gui = health && health->currentMainCar ? find<RunScreen>("mainGui") : nullptr;
    // The exchange comes last, so the coins stay in the heap when another car leaves it or there
    // is no RunScreen.
    if (gui && std::exchange(hasCash, false)) gui->addMoney(found, true);
    for (SceneObject* dust : vehicle.allTagged("sandParticles"))
        if (auto* particles = dust->get<sandParticlesOnVehicle>()) particles->stop();
}

}  // namespace game
