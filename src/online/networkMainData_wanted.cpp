#include <algorithm>
#include <cstdlib>
#include <glm/geometric.hpp>

#include "online/arrowManager.h"
#include "online/matchScores.h"
#include "online/networkMainData.h"
#include "online/wantedItem.h"
#include "run/gameManager.h"
#include "services/sounds.h"
#include "vehicles/healthManager.h"
#include "world/Grid.h"

/// The wanted roles pass from hand to hand: by an arrest, or by falling to the ground, where any police player may pick
/// them up. The master decides, one wish after the other, and tells everybody.
namespace game {

using platform::RoomPlayer;

namespace {

constexpr float pickUpReach = 20;  // units between a player and what he picks up, as the master sees him
constexpr float assistReach = 22;  // units

}  // namespace

// --- on the ground

SceneObject* networkMainData::getWantedItemByID(std::string_view itemID) const {
    for (SceneObject* item : scene().allTagged("wantedItem"))
        if (std::to_string(item->get<wantedItem>()->itemID) == itemID) return item;
    return nullptr;
}

bool networkMainData::isNearWantedPickup() const {
    if (!myCharacter) return false;
    return std::ranges::any_of(scene().allTagged("wantedItem"), [this](const SceneObject* item) {
        return glm::distance(item->position(), myCharacter->position()) < disableSpawnDistance;
    });
}

void networkMainData::dropWanted(std::string_view playerID, const vec3& position) {
    if (isPlaying && isPlayerCurrentlyWanted(playerID))
        view_->callMaster(&networkMainData::removeWanted, std::string(playerID), reachable(position));
}

/// Nobody could fetch it from the water and drive on, nor from rocks that no road leads to.
vec3 networkMainData::reachable(vec3 position) const {
    constexpr int nearRoad = 6;  // cells
    auto* world = find<Grid>("gridManager");
    const int x = static_cast<int>(position.x), z = static_cast<int>(position.z);
    position.y = 0;
    if (!world) return position;
    const bool isOnRocks = world->isAboveRocks(x, z) && !world->isNearRoadMP(x / cellSize, z / cellSize, nearRoad);
    if (!world->isInWater(x, z) && !isOnRocks) return position;
    const Cell road = world->getNearesRoadPosition(x / cellSize, z / cellSize, 0);
    return road.i || road.j ? vec3(road.i * cellSize, 0, road.j * cellSize) : position;
}

void networkMainData::removeWanted(const RoomPlayer& from, std::string playerID, vec3 position) {
    const bool isHis = from.userID == playerID || &from == rooms().me();
    if (rooms().isMaster() && isHis && slotOf(playerID) >= 0) layDown(playerID, position);
}

/// The master's. A role can be lost twice in a moment, as by a wreck and its driver's fall: only the first time counts.
void networkMainData::layDown(const std::string& holder, const vec3& position) {
    if (!isPlaying || !isPlayerCurrentlyWanted(holder)) return;
    constexpr int items = 9999;
    int id;
    do id = -engine().random.range(1, items);
    while (getWantedItemByID(std::to_string(id)));
    rooms().makeForRoom("royale/wantedItem", {position.x, 0, position.z}, platform::noRotation, {id});
    view_->callAll(&networkMainData::switchWanted, holder, std::to_string(id));
}

void networkMainData::pickupWantedItem(int itemID) {
    view_->callMaster(&networkMainData::tryToPickupWantedItem, itemID);
}

void networkMainData::tryToPickupWantedItem(const RoomPlayer& from, int itemID) {
    const std::string id = std::to_string(itemID);
    SceneObject* item = rooms().isMaster() ? getWantedItemByID(id) : nullptr;
    const SceneObject* player = whereIs(from.userID);
    if (!item || !player || !isPlayerCurrentlyWanted(id) || isPlayerCurrentlyWanted(from.userID)) return;
    if (glm::distance(item->position(), player->position()) > pickUpReach) return;
    view_->callAll(&networkMainData::switchWanted, id, from.userID);
    rooms().remove(*item);
}

// --- in new hands

void networkMainData::switchWanted(const RoomPlayer&, std::string from, std::string to) {
    moveRole(from, to, false);
}
void networkMainData::switchWantedByArrest(const RoomPlayer&, std::string from, std::string to) {
    moveRole(from, to, true);
}

void networkMainData::moveRole(const std::string& from, const std::string& to, bool isArrest) {
    arrowManager* roles = arrows();
    const RoomPlayer* me = rooms().me();
    if (!roles || !me || !roles->isWanted(from) || roles->isWanted(to)) return;
    roles->switchWanted(from, to);
    get<matchScores>()->roleMoved();
    if (to == me->userID) return becomeWanted(isArrest);
    const SceneObject *holder = whereIs(to), *own = currentControllingObject;
    auto* run = find<gameManager>("gameManager");
    if (run && isArrest && from == me->userID) return run->arrestedMP();
    if (!holder || !own || from == me->userID || !run || run->isGameOver ||
        glm::distance(holder->position(), own->position()) > assistReach)
        return;
    get<matchScores>()->addScore(matchScores::assist);
    playSound(scene(), "wantedSound");
    find<gameManager>("gameManager")->showAssist();
}

/// He begins in a sound car, or he would lose the role to the next bump. Who was wrecked in the same moment can't hold
/// it.
void networkMainData::becomeWanted(bool isArrest) {
    const auto* run = find<gameManager>("gameManager");
    if (run && run->isGameOver && currentControllingObject)
        return dropWanted(rooms().me()->userID, currentControllingObject->position());
    auto* car = currentControllingObject ? currentControllingObject->get<healthManager>() : nullptr;
    if (car && !car->destroyed) car->setHealth(car->maxHealth);
    ++get<matchScores>()->wantedPickups;
    if (isArrest) get<matchScores>()->addScore(matchScores::arrest);
    playSound(scene(), "wantedPickupSound");
}

// --- what keeps all games of one mind

/// A role must be in the hands of somebody who is there, or lie where one can find it. Whatever went wrong while the
/// master changed is mended here.
void networkMainData::lookAfterRoles() {
    const arrowManager* roles = arrows();
    if (!roles || !rooms().isMaster()) return;
    for (const std::string& holder : std::vector<std::string>(roles->wantedIDs)) {
        const bool isItem = slotOf(holder) < 0;
        if (isItem ? getWantedItemByID(holder) != nullptr : rooms().player(holder) != nullptr) continue;
        const SceneObject* place = isItem ? nullptr : whereIs(holder);
        if (!place) place = currentControllingObject;
        layDown(holder, reachable(place ? place->position() : vec3(0)));
    }
    view_->callAll(&networkMainData::updateRoles, roles->wantedIDs);
}

void networkMainData::updateRoles(const RoomPlayer&, std::vector<std::string> holders) {
    arrowManager* roles = arrows();
    if (!roles || holders.size() != roles->wantedIDs.size()) return;
    const RoomPlayer* me = rooms().me();
    const bool wasWanted = isCurrentlyWanted();
    roles->wantedIDs = std::move(holders);
    if (!wasWanted && me && isCurrentlyWanted()) becomeWanted(false);
}

}  // namespace game
