#pragma once

#include "run/gameManager.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "traffic/peasantManager.h"
#include "traffic/trafficManager.h"
#include "vehicles/setupVehicle.h"

namespace game {

/// From now on nobody drives or walks there but whom the test sends, so that nobody gets in its way.
inline void emptyStreets(gameManager& run) {
    run.find<trafficManager>("trafficManager")->maxTrafficActiveAmount = {};
    run.find<peasantManager>("peasantManager")->maxActiveAmount = 0;
    for (auto* driver : run.scene().all<driveTrafficCar>()) driver->object().setActive(false);
    for (auto* car : run.scene().all<setupVehicle>())
        if (car->byTraffic) car->object().setActive(false);
    for (auto* pedestrian : run.scene().all<peasantInput>()) pedestrian->object().setActive(false);
}

}  // namespace game
