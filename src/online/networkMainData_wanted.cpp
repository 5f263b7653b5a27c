#include <algorithm>
#include <glm/geometric.hpp>

#include "core/deeds.h"
#include "core/layers.h"
#include "online/arrowManager.h"
#include "online/matchScores.h"
#include "online/networkMainData.h"
#include "online/wantedItem.h"
#include "run/gameManager.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "world/Grid.h"
#include "world/cells.h"

/// The wanted roles pass from hand to hand: by an arrest, or by falling to the ground, where any police player may pick
/// them up. The master decides, one wish after the other, and tells everybody.
namespace game {

using platform::RoomPlayer;

namespace {

constexpr float assistReach = 22;  // units
constexpr float dropReach = 40;    // units between a player and the role that he loses, beside the widest roof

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
        view_->callAll(&networkMainData::removeWanted, std::string(playerID), dropPlace(position));
}

/// On the open sea and among rocks it would be out of reach: unless a road is near, it goes to one.
vec3 networkMainData::dropPlace(const vec3& position) const {
    constexpr int nearRoad = 6;  // cells
    auto* world = find<Grid>("gridManager");
    if (!world) return {position.x, 0, position.z};
    const int edge = world->gridSizeCar;  // nobody gets further out
    const vec3 place =
        glm::clamp(position, middleOf({edge, edge}), middleOf({world->gridSizeX - edge, world->gridSizeY - edge}));
    const bool isWild = world->isInOcean(cellAt(place)) || world->isAboveRocks(cellAt(place));
    const Cell from{static_cast<int>(place.x) / cellSize, static_cast<int>(place.z) / cellSize};
    if (!isWild || world->isNearRoadMP(from, nearRoad)) return outOfWalls(place);
    const Cell road = world->getNearesRoadPosition(from, 0);
    return road == Cell() ? place : middleOf(road);
}

/// Below a roof or a rock, on which one can land and fall, nobody could touch it: it lies beside. Only the game of who
/// was there can tell.
vec3 networkMainData::outOfWalls(const vec3& place) const {
    constexpr float furthest = 32, step = 1, turn = 45;  // units; degrees
    const auto isFree = [this](const vec3& there) {
        const vec3 middle = there + vec3(0, 0.5f, 0);  // of a role's height
        const auto walls = engine().physics.overlapSphere(middle, 0.1f, platform::layerBit(defaultLayer));
        return std::ranges::none_of(walls,
                                    [&](const Collider* wall) { return !wall->body() && wall->contains(middle); });
    };
    for (float way = 0; way <= furthest; way += step)
        for (float yaw = 0; yaw < 360; yaw += turn)
            if (const vec3 there = place + platform::yawRotation(yaw) * vec3(0, 0, way); isFree(there)) return there;
    return place;
}

void networkMainData::removeWanted(const RoomPlayer& from, std::string playerID, vec3 position) {
    if (from.userID != playerID || slotOf(playerID) < 0) return;
    deeds_[slotOf(playerID)].lostRole = rooms().now();
    const SceneObject* player = rooms().isMaster() ? whereIs(playerID) : nullptr;
    if (!player) return;  // who is nowhere keeps it
    const bool isThere = glm::length((player->position() - position) * vec3(1, 0, 1)) < dropReach;
    layDown(playerID, isThere ? position : player->position());
}

/// The master's. A role can be lost twice in a moment, as by a wreck and its driver's fall: only the first time counts.
void networkMainData::layDown(const std::string& holder, const vec3& position) {
    if (!isPlaying || !isPlayerCurrentlyWanted(holder)) return;
    constexpr int items = 9999;
    int id;
    do id = -engine().random.range(1, items);
    while (getWantedItemByID(std::to_string(id)));
    rooms().makeForRoom("royale/wantedItem", dropPlace(position), platform::noRotation, {id});
    view_->callAll(&networkMainData::switchWanted, holder, std::to_string(id));
}

void networkMainData::pickupWantedItem(int itemID) {
    view_->callAll(&networkMainData::tryToPickupWantedItem, itemID);
}

void networkMainData::tryToPickupWantedItem(const RoomPlayer& from, int itemID) {
    const std::string id = std::to_string(itemID);
    const int slot = slotOf(from.userID);
    if (slot < 0) return;
    deeds_[slot].reachedForRole = rooms().now();
    SceneObject* item = rooms().isMaster() ? getWantedItemByID(id) : nullptr;
    if (!item || !isNear(from.userID, *item)) return;
    if (!isPlayerCurrentlyWanted(id) || isPlayerCurrentlyWanted(from.userID)) return;
    // For each one lost again the master has to make an object, and the service bears only so many.
    if (!deeds_[slot].found.take(1, rooms().now())) return;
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
    if (!roles || !me || !roles->isWanted(from) || roles->isWanted(to) || !isCalledFor(from, to)) return;
    roles->switchWanted(from, to);
    get<matchScores>()->roleMoved(to, isArrest);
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

/// The master says who was first, but no more: a player loses a role or gets one by a deed of which everybody has
/// heard.
bool networkMainData::isCalledFor(const std::string& holder, const std::string& next) const {
    constexpr double fresh = 15;  // s, in which the master's word arrives on any line
    const auto has = [this](const std::string& player, double Deeds::*deed) {
        const int slot = slotOf(player);
        return slot < 0 || !rooms().player(player) || rooms().now() < deeds_[slot].*deed + fresh;
    };
    return has(holder, &Deeds::lostRole) && has(next, &Deeds::reachedForRole);
}

/// Who was wrecked in the same moment can't hold it.
void networkMainData::becomeWanted(bool isArrest) {
    const auto* run = find<gameManager>("gameManager");
    if (run && run->isGameOver && currentControllingObject)
        return dropWanted(rooms().me()->userID, currentControllingObject->position());
    constexpr double away = 5;  // s that he waits for a new car after each loss: nobody takes roles faster
    if (engine().clock.now() > std::exchange(wantedTime, engine().clock.now()) + away) {
        ++get<matchScores>()->wantedPickups;
        if (isArrest) get<matchScores>()->addScore(matchScores::arrest);
    }
    playSound(scene(), "wantedPickupSound");
    tellNews(scene(), translatedNow(engine(), "you are wanted"), false);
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
        layDown(holder, place ? place->position() : vec3(0));
    }
    view_->callAll(&networkMainData::updateRoles, roles->wantedIDs);
}

/// Only who was master himself until now can be of another mind: nobody has followed his last words.
void networkMainData::updateRoles(const RoomPlayer&, std::vector<std::string> holders) {
    arrowManager* roles = arrows();
    if (!roles || holders.size() != roles->wantedIDs.size()) return;
    const bool mustLearn = std::exchange(hasLed_, false);
    for (size_t i = 0; i < holders.size(); ++i)
        if (!mustLearn && holders[i] != roles->wantedIDs[i] && !isCalledFor(roles->wantedIDs[i], holders[i])) return;
    const RoomPlayer* me = rooms().me();
    const bool wasWanted = isCurrentlyWanted();
    roles->wantedIDs = std::move(holders);
    if (!wasWanted && me && isCurrentlyWanted()) becomeWanted(false);
}

}  // namespace game
