#pragma once

#include "managers/gameManager.h"
#include "managers/peasantManager.h"
#include "managers/trafficManager.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"

namespace game {

/// From now on nobody drives or walks there but whom the test sends, so that nobody gets in its way.
inline void emptyStreets(gameManager& run) {
    run.trafficManager->maxTrafficActiveAmount = {};
    run.peasantManager->maxActiveAmount = 0;
    for (auto* driver : run.scene().all<driveTrafficCar>()) driver->object().setActive(false);
    for (auto* pedestrian : run.scene().all<peasantInput>()) pedestrian->object().setActive(false);
}

}  // namespace game
