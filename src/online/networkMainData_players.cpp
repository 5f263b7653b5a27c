#include <algorithm>
#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "core/run.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "online/sharedWalker.h"
#include "platform/network/networkView.h"
#include "vehicles/air/heliShootTargetter.h"
#include "vehicles/healthManager.h"
#include "weapons/launch.h"

/// What a player does, told by his own game and believed by the others, as far as it is his to say.
namespace game {

using platform::RoomPlayer;

namespace {

constexpr int mostHearts = 10;
constexpr float salvoReach = 200;  // units between a helicopter and its target

}  // namespace

/// The vehicle of that id, if it is his to speak of: whoever takes one has to get in before he can harm its driver.
template <class T>
T* networkMainData::partOf(int viewID, const RoomPlayer& owner) const {
    const auto* vehicle = rooms().view(viewID);
    if (!vehicle || vehicle->owner() != &owner) return nullptr;
    const std::string_view driver = driverOf(vehicle->object());
    return driver.empty() || driver == owner.userID ? vehicle->object().get<T>() : nullptr;
}

// --- in and out of vehicles

void networkMainData::enableMyChar(bool isTrue) {
    if (!isTrue) return;
    currentViewID = onFoot;
    currentControllingObject = myCharacter;
}

/// He drives at once. The others hear of it when the service has given him the vehicle; when another was quicker, he
/// has to get out again.
void networkMainData::inCar(bool isTrue, int viewID) {
    auto* vehicle = rooms().view(viewID);
    if (!isTrue || !vehicle) return view_->callAll(&networkMainData::setInCar, isTrue, viewID);
    currentViewID = viewID;
    currentControllingObject = vehicle->object();
    if (!vehicle->isMine())
        vehicle->take([self = Ref<networkMainData>(*this), viewID] {
            auto* run = self ? self->find<Run>("gameManager") : nullptr;
            if (run && self->currentViewID == viewID) run->exitCar();
        });
    endRoutine(entering_);
    entering_ = run(announceEntry(viewID));
}

/// Also when he has got out before the answer: the vehicle is his, and whoever sat in it has to hear why.
Routine networkMainData::announceEntry(int viewID) {
    const auto vehicle = [&] { return rooms().view(viewID); };
    while (vehicle() && vehicle()->isMine() && vehicle()->owner() != rooms().me()) co_await nextFrame();
    if (!vehicle() || !vehicle()->isMine()) co_return;
    view_->callAll(&networkMainData::setInCar, true, viewID);
    toldHealth_ = {};  // nobody has believed what was said of it before
    if (const auto* health = partOf<healthManager>(viewID, *rooms().me())) setMyHealth(health->currentHealth, viewID);
    if (currentViewID != viewID) view_->callAll(&networkMainData::setInCar, false, viewID);
}

/// One sits in it at a time: whoever gets in throws out who was there, and only he can get out of it.
void networkMainData::setInCar(const RoomPlayer& from, bool isTrue, int viewID) {
    const auto* vehicle = rooms().view(viewID);
    const int slot = slotOf(from.userID);
    if (slot < 0) return;
    if (!isTrue) {
        if (vehicle && carList[slot] == &vehicle->object()) sit(slot, nullptr);
        return;
    }
    if (!vehicle || !vehicle->object().get<healthManager>()) return;
    deeds_[slot].vehicle = vehicle->object();
    const bool isThere = !carList[slot] && isNear(from.userID, vehicle->object());
    noteThefts(*vehicle, slot);
    if (vehicle->owner() != &from) return;  // somebody else has it by now
    const std::string before(driverOf(vehicle->object()));
    sit(slot, &vehicle->object());
    if (before.empty() || before == from.userID) return;
    sit(slotOf(before), nullptr);
    auto* run = rooms().me() && before == rooms().me()->userID ? find<Run>("gameManager") : nullptr;
    if (run) run->exitCar();
    if (rooms().isMaster() && isThere && isPlayerCurrentlyWanted(before) && !isPlayerCurrentlyWanted(from.userID))
        view_->callAll(&networkMainData::switchWantedByArrest, before, from.userID);
}

/// Each game hears its own news first. So whoever has sat in a vehicle may lose his role to whoever takes it now, and
/// to whoever has it by now.
void networkMainData::noteThefts(const platform::NetworkView& vehicle, int taker) {
    constexpr float reach = 250;  // units, for the master may see them nearer
    const SceneObject& object = vehicle.object();
    const int owner = vehicle.owner() ? slotOf(vehicle.owner()->userID) : -1;
    for (const int thief : {taker, owner}) {
        if (thief < 0 || (carList[thief] && carList[thief].get() != &object)) continue;
        if (!isNear(get<networkManagerRooms>()->playerIDs[thief], object, reach)) continue;
        for (int slot = 0; slot < slots; ++slot)
            if (slot != thief && slot != owner && deeds_[slot].vehicle.get() == &object)
                deeds_[slot].lostRole = deeds_[thief].reachedForRole = rooms().now();
    }
}

void networkMainData::sit(int slot, SceneObject* vehicle) {
    const SceneObject* left = std::exchange(carList[slot], vehicle).get();
    SceneObject* character = characterList[slot];
    if (!character || platform::isMine(*character)) return;
    auto* walker = character->get<sharedWalker>();
    if (walker && left && !vehicle) walker->getOut(*left);
    character->setActive(!vehicle);
}

/// Of a new car one may hear what its driver does before one hears where it is.
bool networkMainData::isNear(std::string_view userID, const SceneObject& object, float units) const {
    constexpr double nowhere = 2;  // s
    const SceneObject* player = whereIs(userID);
    return player && (rooms().now() < deeds_[slotOf(userID)].cameBack + nowhere ||
                      glm::distance(player->position(), object.position()) < units);
}

// --- health

/// A wreck is hit on and on, and a car touches much that doesn't hurt it: said each time, it would be more than the
/// service bears of one player.
void networkMainData::setMyHealth(int health, int viewID) {
    const std::pair news(viewID, std::max(health, 0));
    if (std::exchange(toldHealth_, news) != news) view_->callAll(&networkMainData::setHealth, news.second, viewID);
}
void networkMainData::setHealth(const RoomPlayer& from, int health, int viewID) {
    auto* vehicle = partOf<healthManager>(viewID, from);
    if (!vehicle || &from == rooms().me()) return;
    if (vehicle->destroyed && health > 0) vehicle->onEnable();  // its last driver wrecked it, but here alone
    if (!vehicle->destroyed) vehicle->setHealth(std::clamp(health, 0, vehicle->maxHealth));
}

void networkMainData::disableInstap(int viewID) {
    view_->callAll(&networkMainData::setDisableInstap, viewID);
}
void networkMainData::setDisableInstap(const RoomPlayer& from, int viewID) {
    if (auto* vehicle = partOf<healthManager>(viewID, from)) vehicle->disableEntering = true;
}

void networkMainData::setMyCharHealth(int health) {
    view_->callAll(&networkMainData::setCharHealth, health);
}
void networkMainData::setCharHealth(const RoomPlayer& from, int health) {
    SceneObject* character = getCharacterWithUserID(from.userID);
    auto* person = character ? character->get<setupPerson>() : nullptr;
    if (!person) return;
    person->royaleHealth = std::clamp(health, 0, mostHearts);
    auto* walker = character->get<characterInput>();
    if (&from == rooms().me() || !walker || !character->isActive() || person->royaleHealth > 0) return;
    walker->makeRagdoll(false);
}

void networkMainData::makeMeRagdoll() {
    view_->callAll(&networkMainData::makeRagdoll);
}
void networkMainData::makeRagdoll(const RoomPlayer& from) {
    SceneObject* character = &from == rooms().me() ? nullptr : getCharacterWithUserID(from.userID);
    auto* walker = character && character->isActive() ? character->get<characterInput>() : nullptr;
    if (walker) walker->getHitByObject(false);
}

// --- shots, which every game fires for itself

void networkMainData::shootBulletFrom() {
    view_->callAll(&networkMainData::shootBullet);
}
void networkMainData::shootBullet(const RoomPlayer& from) {
    constexpr float speed = 20;  // units/s
    SceneObject* character = getCharacterWithUserID(from.userID);
    if (!character || !character->isActive() || !deeds_[slotOf(from.userID)].shots.take(1, rooms().now())) return;
    const vec3 ahead = character->forward();
    launch(engine().resources.load("weapons/bullet"), *character, character->position() + ahead + vec3(0, 0.8f, 0),
           character->rotation(), ahead * speed);
}

void networkMainData::shootHeli(int viewID, SceneObject* targetObject) {
    if (!targetObject) return;
    if (const auto* target = targetObject->get<platform::NetworkView>())
        view_->callAll(&networkMainData::setShootHeliByObj, viewID, target->id);
    else
        view_->callAll(&networkMainData::setShootHeliByPos, viewID, targetObject->position());
}
void networkMainData::setShootHeliByObj(const RoomPlayer& from, int heliID, int targetID) {
    auto* gunner = partOf<heliShootTargetter>(heliID, from);
    SceneObject* target = getObjectByViewID(targetID);
    if (gunner && target && glm::distance(target->position(), gunner->object().position()) < salvoReach)
        gunner->shootOverNetwork(target);
}
void networkMainData::setShootHeliByPos(const RoomPlayer& from, int heliID, vec3 targetPosition) {
    constexpr float fliesFor = 10;  // s at most
    auto* gunner = partOf<heliShootTargetter>(heliID, from);
    if (!gunner || glm::distance(targetPosition, gunner->object().position()) > salvoReach) return;
    SceneObject& place = scene().make("target");
    place.setPosition(targetPosition);
    place.destroyAfter(fliesFor);
    gunner->shootOverNetwork(&place);
}

}  // namespace game
