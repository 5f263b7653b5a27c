#include "progression/pickups/trashTrigger.h"

#include <string>

#include "managers/questManager.h"
#include "managers/trashManager.h"
#include "services/localStrings.h"
#include "services/soundManager.h"
#include "vehicles/setupVehicle.h"

namespace game {

void trashTrigger::onTrigger(Collider& collider) {
    if (!collider.object().root().get<setupVehicle>() || collider.object().hasTag("selectCollider")) return;
    const int collected = engine().store.getInt(trashManager::progress) + 1;
    engine().store.set(trashManager::progress, collected);
    object().setActive(false);

    auto* quests = find<questManager>("questManager");
    const auto* texts = find<localStrings>("localStrings");
    if (!quests || !texts) return;
    const bool isDone = collected == trashManager::wanted;
    if (isDone)
        quests->showNotification(texts->garbageString + " " + texts->completedString, true);
    else
        quests->showNotification(
            std::to_string(collected) + " * " + std::to_string(trashManager::wanted) + " " + texts->garbageString,
            false);
    auto* sounds = isDone ? nullptr : find<soundManager>("soundManager");
    if (sounds) sounds->playSingle("titleLetter", 1);
}

}  // namespace game
