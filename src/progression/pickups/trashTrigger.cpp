#include "progression/pickups/trashTrigger.h"

#include "managers/questManager.h"
#include "vehicles/setupVehicle.h"

namespace game {

void trashTrigger::onTrigger(Collider& collider) {
    if (!collider.object().root().get<setupVehicle>() || collider.object().hasTag("selectCollider")) return;
    object().setActive(false);
    constexpr int garbageman = 18;
    if (auto* quests = find<questManager>("questManager")) quests->countMainQuest(garbageman, true);
}

}  // namespace game
