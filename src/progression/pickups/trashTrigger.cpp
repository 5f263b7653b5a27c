/*
 * Counts a heap for the garbageman quest when a vehicle hits it, ignoring selectCollider parts,
 * and switches the heap off rather than destroying it.
 */
#include "progression/pickups/trashTrigger.h"

#include "core/quests.h"
#include "progression/questManager.h"
#include "vehicles/setupVehicle.h"

namespace game {

void trashTrigger::onTrigger(Collider& collider) {
    if (!collider.object().root().get<setupVehicle>() || collider.object().hasTag("selectCollider")) return;
    object().setActive(false);
    if (auto* quests = find<questManager>("questManager")) quests->countMainQuest(mainQuests::garbageman, true);
}

}  // namespace game
