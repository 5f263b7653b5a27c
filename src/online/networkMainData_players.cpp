#include <algorithm>
#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "core/run.h"
#include "online/networkMainData.h"
#include "platform/network/networkView.h"
#include "vehicles/air/heliShootTargetter.h"
#include "vehicles/healthManager.h"
#include "weapons/launch.h"

/// What a player does, told by his own game and believed by the others, as far as it is his to say.
namespace game {

using platform::RoomPlayer;

namespace {

constexpr int mostHearts = 10;
constexpr float arrestReach = 20;  // units between a player and the vehicle that he takes, as the master sees him

/// The vehicle of that id, if it is his.
template <class T>
T* partOf(const platform::NetworkView* vehicle, const RoomPlayer& owner) {
    return vehicle && vehicle->owner() == &owner ? vehicle->object().get<T>() : nullptr;
}

}  // namespace

// --- in and out of vehicles

void networkMainData::enableMyChar(bool isTrue) {
    if (!isTrue) return;
    currentViewID = onFoot;
    currentControllingObject = myCharacter;
}

/// He drives at once. The others hear of it when the service has given him the vehicle; when another was quicker, he
/// has to get out again.
void networkMainData::inCar(bool isTrue, int viewID) {
    endRoutine(entering_);
    auto* vehicle = rooms().view(viewID);
    if (!isTrue || !vehicle) return view_->callAll(&networkMainData::setInCar, isTrue, viewID);
    currentViewID = viewID;
    currentControllingObject = vehicle->object();
    if (!vehicle->isMine())
        vehicle->take([self = Ref<networkMainData>(*this), viewID] {
            auto* run = self ? self->find<Run>("gameManager") : nullptr;
            if (run && self->currentViewID == viewID) run->exitCar();
        });
    entering_ = run(announceEntry(viewID));
}

Routine networkMainData::announceEntry(int viewID) {
    const auto isGranted = [this](int id) {
        const auto* vehicle = rooms().view(id);
        return vehicle && vehicle->owner() == rooms().me();
    };
    while (!isGranted(viewID)) co_await nextFrame();
    view_->callAll(&networkMainData::setInCar, true, viewID);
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
    if (!vehicle || vehicle->owner() != &from || !vehicle->object().get<healthManager>()) return;
    const std::string before(driverOf(vehicle->object()));
    const SceneObject* taker = characterList[slot];
    const bool isThere = taker && glm::distance(taker->position(), vehicle->object().position()) < arrestReach;
    sit(slot, &vehicle->object());
    if (before.empty() || before == from.userID) return;
    sit(slotOf(before), nullptr);
    auto* run = rooms().me() && before == rooms().me()->userID ? find<Run>("gameManager") : nullptr;
    if (run) run->exitCar();
    if (rooms().isMaster() && isThere && isPlayerCurrentlyWanted(before) && !isPlayerCurrentlyWanted(from.userID))
        view_->callAll(&networkMainData::switchWantedByArrest, before, from.userID);
}

void networkMainData::sit(int slot, SceneObject* vehicle) {
    carList[slot] = vehicle;
    SceneObject* character = characterList[slot];
    if (character && !platform::isMine(*character)) character->setActive(!vehicle);
}

// --- health

/// A wreck may be hit on and on.
void networkMainData::setMyHealth(int health, int viewID) {
    view_->callAll(&networkMainData::setHealth, std::max(health, 0), viewID);
}
void networkMainData::setHealth(const RoomPlayer& from, int health, int viewID) {
    auto* vehicle = partOf<healthManager>(rooms().view(viewID), from);
    if (vehicle && &from != rooms().me() && !vehicle->destroyed)
        vehicle->setHealth(std::clamp(health, 0, vehicle->maxHealth));
}

void networkMainData::disableInstap(int viewID) {
    view_->callAll(&networkMainData::setDisableInstap, viewID);
}
void networkMainData::setDisableInstap(const RoomPlayer& from, int viewID) {
    if (auto* vehicle = partOf<healthManager>(rooms().view(viewID), from)) vehicle->disableEntering = true;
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
    constexpr float speed = 20;           // units/s
    constexpr double fastestShots = 0.2;  // s between two of them, when the smallest character runs
    SceneObject* character = getCharacterWithUserID(from.userID);
    if (!character || !character->isActive()) return;
    double& last = shotAt_[slotOf(from.userID)];
    if (engine().clock.now() < last + fastestShots) return;
    last = engine().clock.now();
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
    if (auto* gunner = partOf<heliShootTargetter>(rooms().view(heliID), from))
        gunner->shootOverNetwork(getObjectByViewID(targetID));
}
void networkMainData::setShootHeliByPos(const RoomPlayer& from, int heliID, vec3 targetPosition) {
    constexpr float fliesFor = 10;  // s at most
    auto* gunner = partOf<heliShootTargetter>(rooms().view(heliID), from);
    if (!gunner) return;
    SceneObject& place = scene().make("target");
    place.setPosition(targetPosition);
    place.destroyAfter(fliesFor);
    gunner->shootOverNetwork(&place);
}

}  // namespace game
