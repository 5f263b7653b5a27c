#include "world/building/activityTrigger.h"

#include <glm/geometric.hpp>

#include "core/run.h"
#include "world/building/lightManagerNew.h"

namespace game {

bool activityTrigger::isPlayerHere() const {
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    return player && (player->hasTag("mainCharacter") || player->hasTag("mainCar")) &&
           glm::distance(player->position(), object().position()) < reach;
}

/// Somebody else may have changed the light for a better reason, and keeps it.
void activityTrigger::cast(bool on) {
    auto* light = find<lightManagerNew>("lightPivot");
    if (!light) return;
    if (on && !light->mood) light->mood = targetColor;
    if (!on && light->mood == targetColor) light->mood.reset();
}

}  // namespace game
