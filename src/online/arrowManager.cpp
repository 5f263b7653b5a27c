/*
 * Ties each wanted role to an arrow by a shared index: `wantedIDs[i]` holds the role that
 * `wantedArrow[i]` points to. `setRoles` fills the list and activates as many arrows as there are
 * roles; later a role only changes its holder. Each physics step looks up the targets anew, then
 * finds the nearest one and enlarges its arrow. The queries for other code read what the arrows
 * hold, so they are as fresh as the last step.
 */
#include "online/arrowManager.h"

#include <algorithm>
#include <cstdlib>
#include <glm/geometric.hpp>

#include "core/onlinePart.h"
#include "core/run.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "ui/pijlScript.h"

namespace game {

namespace {

constexpr float sight = 80;        // units in which the police find a wanted player
constexpr float nobody = 10000;    // units to the nearest target where there is none
constexpr float farArrows = 0.4f;  // size of all arrows but the one to the nearest target

}  // namespace

// Passes over arrows that are null, inactive or without a `pijlScript`. The index given to `deed`
// is that of `wantedArrow`, and callers use it for `wantedIDs` too; this relies on `setRoles`
// having activated just the arrows with a role.
template <class Deed>
void arrowManager::eachActive(Deed&& deed) const {
    for (size_t i = 0; i < wantedArrow.size(); ++i)
        if (auto* arrow = wantedArrow[i] && wantedArrow[i]->isActive() ? wantedArrow[i]->get<pijlScript>() : nullptr)
            deed(i, *arrow);
}

/// The lobby has drawn lots.
void arrowManager::onCreate() {
    const auto* lobby = onlinePart<networkManagerRooms>(scene());
    if (!lobby) return;
    std::vector<std::string> holders;
    // Despite their name, these are slot numbers, not user ids; one outside the lobby's slots is
    // left out.
    for (const int slot : lobby->publicWantedIDs)
        if (slot >= 0 && slot < networkManagerRooms::slots) holders.push_back(lobby->playerIDs[slot]);
    setRoles(std::move(holders));
}

// --- roles

void arrowManager::setRoles(std::vector<std::string> holders) {
    wantedIDs = std::move(holders);
    // Roles beyond the number of arrows are dropped, so that no index in `wantedIDs` lacks its
    // arrow.
    wantedIDs.resize(std::min(wantedIDs.size(), wantedArrow.size()));
    for (size_t i = 0; i < wantedArrow.size(); ++i) wantedArrow[i]->setActive(i < wantedIDs.size());
}

bool arrowManager::isWanted(std::string_view holder) const {
    return !holder.empty() && std::find(wantedIDs.begin(), wantedIDs.end(), holder) != wantedIDs.end();
}

void arrowManager::switchWanted(std::string_view from, std::string to) {
    const auto role = std::find(wantedIDs.begin(), wantedIDs.end(), from);
    // The new holder takes the same place in the list, so the role keeps its arrow.
    if (role != wantedIDs.end()) *role = std::move(to);
}

// --- arrows

void arrowManager::aim() {
    const auto* match = onlinePart<networkMainData>(scene());
    if (!match) return;
    eachActive([&](size_t i, pijlScript& arrow) {
        // A holder without a slot is taken for an item on the ground. The alternative target is
        // then null, by which `getClosestWantedPlayer` tells items from players.
        const int slot = match->slotOf(wantedIDs[i]);
        arrow.lookatTarget = slot < 0 ? match->getWantedItemByID(wantedIDs[i]) : match->carList[slot].get();
        arrow.lookAtTargetAlternative = slot < 0 ? nullptr : match->characterList[slot].get();
    });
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

/// A dropped role has no character.
SceneObject* arrowManager::getClosestWantedPlayer() const {
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    SceneObject* closest = nullptr;
    // The limit shrinks with each find: targets at 60 and then 40 units bring it from 80 to 60 to
    // 40, and the second one wins. One at exactly 80 is not found.
    float limit = sight;
    eachActive([&](size_t, const pijlScript& arrow) {
        SceneObject* target = arrow.lookAtTargetAlternative ? arrow.wanted() : nullptr;
        if (!player || !target) return;
        const float distance = glm::distance(player->position(), target->position());
        if (distance < limit) limit = distance, closest = target;
    });
    return closest;
}

bool arrowManager::closestIsWantedItem() const {
    // An item's id such as "-12" reads as negative. The bounds check covers a match without roles,
    // where `closestItem_` is 0 and the list is empty.
    return closestItem_ < wantedIDs.size() && std::atoi(wantedIDs[closestItem_].c_str()) < 0;
}

void arrowManager::onPhysicsStep() {
    aim();
    closestItem_ = 0;
    minEnemyDistance = nobody;
    eachActive([&](size_t i, const pijlScript& arrow) {
        if (arrow.myDistance < minEnemyDistance) minEnemyDistance = arrow.myDistance, closestItem_ = i;
    });
    // This takes a second pass, because the nearest is known only after all distances have been
    // compared. At equal distances the lower index keeps the full size.
    eachActive([&](size_t i, pijlScript& arrow) { arrow.scaleFactor = i == closestItem_ ? 1 : farArrows; });
}

}  // namespace game
