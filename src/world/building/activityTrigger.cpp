#include "world/building/activityTrigger.h"

#include <glm/geometric.hpp>

#include "run/gameManager.h"
#include "world/building/lightManagerNew.h"

namespace game {

bool activityTrigger::isPlayerHere() const {
    const auto* run = find<gameManager>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    return player && (player->hasTag("mainCharacter") || player->hasTag("mainCar")) &&
           glm::distance(player->position(), object().position()) < reach;
}

/// Somebody else may have changed the light for a better reason, and keeps it.
void activityTrigger::cast(bool on) {
    const auto* run = find<gameManager>("gameManager");
    lightManagerNew* light = run ? run->lightManager.get() : nullptr;
    if (!light) return;
    if (on && !light->mood) light->mood = targetColor;
    if (!on && light->mood == targetColor) light->mood.reset();
}

}  // namespace game
