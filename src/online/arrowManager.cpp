#include "managers/arrowManager.h"

#include <algorithm>
#include <cstdlib>
#include <glm/geometric.hpp>

#include "managers/dontDestroyV2.h"
#include "managers/gameManager.h"
#include "managers/networkMainData.h"
#include "platform/network/networkView.h"
#include "ui/pijlScript.h"

namespace game {

namespace {

constexpr float sight = 80;        // units in which the police find a wanted player
constexpr float nobody = 10000;    // units to the nearest target where there is none
constexpr float farArrows = 0.4f;  // size of all arrows but the one to the nearest target

}  // namespace

template <class Deed>
void arrowManager::eachActive(Deed&& deed) const {
    for (size_t i = 0; i < wantedArrow.size(); ++i)
        if (auto* arrow = wantedArrow[i] && wantedArrow[i]->isActive() ? wantedArrow[i]->get<pijlScript>() : nullptr)
            deed(i, *arrow);
}

void arrowManager::enableArrow(SceneObject* target) {
    const auto free = std::find_if(wantedArrow.begin(), wantedArrow.end(),
                                   [](const Ref<SceneObject>& arrow) { return arrow && !arrow->isActive(); });
    auto* arrow = free != wantedArrow.end() ? (*free)->get<pijlScript>() : nullptr;
    if (!arrow || !target) return;
    const auto* view = target->get<platform::NetworkView>();
    wantedIDs.resize(wantedArrow.size());
    wantedIDs[free - wantedArrow.begin()] = view && view->owner() ? view->owner()->userID : "";
    arrow->lookatTarget = target;
    (*free)->setActive(true);
}

void arrowManager::enableArrowVisuals() {
    eachActive([](size_t, pijlScript& arrow) { arrow.gameStarted = true; });
}

void arrowManager::checkIfCurrentlyWanted() {
    delay(&arrowManager::checkIfCurrentlyWanted, 0.5f);
    const auto* match = onlinePart<networkMainData>(scene());
    const bool isWanted = match && match->isCurrentlyWanted();
    eachActive([&](size_t, pijlScript& arrow) { arrow.currentlyWanted = isWanted; });
}

/// A wanted player is where his character is, or else in his vehicle. A dropped role has no character.
SceneObject* arrowManager::getClosestWantedPlayer() const {
    const auto* run = find<gameManager>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    SceneObject* closest = nullptr;
    float limit = sight;
    eachActive([&](size_t, const pijlScript& arrow) {
        SceneObject* character = arrow.lookAtTargetAlternative;
        SceneObject* target = character && !character->isActive() ? arrow.lookatTarget.get() : character;
        if (!player || !character || !target) return;
        const float distance = glm::distance(player->position(), target->position());
        if (distance < limit) limit = distance, closest = target;
    });
    return closest;
}

bool arrowManager::closestIsWantedItem() const {
    return closestItem_ < wantedIDs.size() && std::atoi(wantedIDs[closestItem_].c_str()) < 0;
}

void arrowManager::onPhysicsStep() {
    closestItem_ = 0;
    minEnemyDistance = nobody;
    eachActive([&](size_t i, const pijlScript& arrow) {
        if (arrow.myDistance < minEnemyDistance) minEnemyDistance = arrow.myDistance, closestItem_ = i;
    });
    eachActive([&](size_t i, pijlScript& arrow) { arrow.scaleFactor = i == closestItem_ ? 1 : farArrows; });
}

}  // namespace game
