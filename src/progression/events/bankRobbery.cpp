/*
 * Gives the player the robbers' car to hunt, and stops its rain of coins when the chase is over.
 * The grid's cell for that car is what it all hangs on: without one the event can't begin, and
 * both the car and the bank's alarm are placed from it.
 */
#include "progression/events/bankRobbery.h"

#include "core/quests.h"
#include "progression/events/moneyDropper.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/trafficManager.h"
#include "world/Grid.h"

namespace game {

bankRobbery::bankRobbery()
    : activityEvent({.activity = Activity::robbery,
                     .title = "bank robbery",
                     .quest = mainQuests::bankRobbery,
                     .prize = 500,
                     .song = "bankRob",
                     .needsVehicle = false}) {}

bool bankRobbery::canBegin() const {
    const auto* map = find<Grid>("gridManager");
    return map && map->vluchtAutoI != 0;
}

void bankRobbery::begin() {
    if (SceneObject* lights = vehicle->findTagged("sirene", true)) lights->setActive(true);
    const auto& map = *find<Grid>("gridManager");
    const int i = map.vluchtAutoI, j = map.vluchtAutoJ;
    if (auto* traffic = find<trafficManager>("trafficManager")) traffic->placeGebiedItem(i, j, 45, "vluchtAuto", 1);
    // Looked up by its mark; with no such car active, getaway_ stays empty and the arrow has no
    // goal.
    for (auto* car : scene().all<driveTrafficCar>())
        if (car->isVluchtAuto && car->object().isActive()) getaway_ = car->object();
    // Two cells from the car toward lower x: for i = 10, cell 8.
    const vec3 bank(cellSize * (i - 2), 0, cellSize * j);
    scene().spawn(bankSirene, bank);
}

void bankRobbery::end() {
    if (auto* thrower = getaway_ ? getaway_->getInChildren<moneyDropper>() : nullptr) thrower->stopDrop();
    getaway_ = nullptr;
}

void ActivityEventManager::stopRobbers() {
    if (runs(Activity::robbery)) succeedMission();
}

}  // namespace game
