/*
 * Keeps the flags that say whether the player drives, and looks up the run and the input router
 * for the vehicles built on it.
 */
#include "vehicles/vehicleController.h"

#include "core/run.h"
#include "services/inputRouter.h"

namespace game {

void vehicleController::enter() {
    characterInCar = canSteer = true;
    stopTheCar = false;
    timer = static_cast<float>(engine().clock.now());
}

void vehicleController::leave() {
    characterInCar = canSteer = false;
    stopTheCar = true;
}

void vehicleController::wreck() {
    leave();
}

Run* vehicleController::manager() const {
    // Searches again on each call until a run turns up, then keeps it.
    if (!manager_) manager_ = find<Run>("gameManager");
    return manager_;
}

bool vehicleController::isRunOver() const {
    const Run* run = manager();
    return run && run->isGameOver;
}

bool vehicleController::usesKeys() const {
    const auto* router = find<inputRouter>("controllerManager");
    return router && router->connected && router->hasUsedController;
}

}  // namespace game
