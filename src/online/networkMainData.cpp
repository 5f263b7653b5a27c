#include "online/networkMainData.h"

#include <algorithm>

#include "avatar/characterInput.h"
#include "online/arrowManager.h"
#include "online/networkManagerRooms.h"

/// What the games of a room tell one another; who is who in a match, and where.
namespace game {

namespace {

using platform::MaySend;

const platform::RoomPlayer* ownerOf(const SceneObject* object) {
    const auto* view = object ? object->get<platform::NetworkView>() : nullptr;
    return view ? view->owner() : nullptr;
}

}  // namespace

/// All that the games tell one another, and who may say it.
void networkMainData::onCreate() {
    view_ = get<platform::NetworkView>();
    view_->takes("receiveMasterTime", MaySend::master, *this, &networkMainData::receiveMasterTime);
    view_->takes("pickWantedLocal", MaySend::master, *this, &networkMainData::pickWantedLocal);
    view_->takes("correctWantedIDs", MaySend::master, *this, &networkMainData::correctWantedIDs);
    view_->takes("disableUI", MaySend::master, *this, &networkMainData::disableUI);
    view_->takes("isReady", MaySend::anyone, *this, &networkMainData::isReady);
    view_->takes("startForAll", MaySend::master, *this, &networkMainData::startForAll);
    view_->takes("setInCar", MaySend::anyone, *this, &networkMainData::setInCar);
    view_->takes("setHealth", MaySend::anyone, *this, &networkMainData::setHealth);
    view_->takes("setDisableInstap", MaySend::anyone, *this, &networkMainData::setDisableInstap);
    view_->takes("setCharHealth", MaySend::anyone, *this, &networkMainData::setCharHealth);
    view_->takes("makeRagdoll", MaySend::anyone, *this, &networkMainData::makeRagdoll);
    view_->takes("shootBullet", MaySend::anyone, *this, &networkMainData::shootBullet);
    view_->takes("setShootHeliByObj", MaySend::anyone, *this, &networkMainData::setShootHeliByObj);
    view_->takes("setShootHeliByPos", MaySend::anyone, *this, &networkMainData::setShootHeliByPos);
    view_->takes("removeWanted", MaySend::anyone, *this, &networkMainData::removeWanted);
    view_->takes("tryToPickupWantedItem", MaySend::anyone, *this, &networkMainData::tryToPickupWantedItem);
    view_->takes("switchWanted", MaySend::master, *this, &networkMainData::switchWanted);
    view_->takes("switchWantedByArrest", MaySend::master, *this, &networkMainData::switchWantedByArrest);
    view_->takes("updateRoles", MaySend::master, *this, &networkMainData::updateRoles);
    rooms().listeners.add(*this);
}

arrowManager* networkMainData::arrows() const {
    return find<arrowManager>("arrowManager");
}

// --- players

int networkMainData::slotOf(std::string_view userID) const {
    const auto& places = get<networkManagerRooms>()->playerIDs;
    const auto found = userID.empty() ? places.end() : std::find(places.begin(), places.end(), userID);
    return found == places.end() ? -1 : static_cast<int>(found - places.begin());
}

SceneObject* networkMainData::whereIs(std::string_view userID) const {
    const int slot = slotOf(userID);
    if (slot < 0) return nullptr;
    return carList[slot] ? carList[slot].get() : characterList[slot].get();
}

std::string_view networkMainData::driverOf(const SceneObject& vehicle) const {
    const auto seat = std::find(carList.begin(), carList.end(), &vehicle);
    if (seat == carList.end()) return {};
    return get<networkManagerRooms>()->playerIDs[seat - carList.begin()];
}

SceneObject* networkMainData::getCharacterWithUserID(std::string_view userID) const {
    const int slot = slotOf(userID);
    return slot < 0 ? nullptr : characterList[slot].get();
}

SceneObject* networkMainData::getObjectByViewID(int viewID) const {
    const auto* view = rooms().view(viewID);
    return view ? &view->object() : nullptr;
}

// --- their objects

void networkMainData::addCar(SceneObject& car) {
    const auto* owner = ownerOf(&car);
    const int slot = owner ? slotOf(owner->userID) : -1;
    if (slot >= 0) {
        sit(slot, &car);
        auto* walker = characterList[slot] ? characterList[slot]->get<characterInput>() : nullptr;
        if (walker) walker->setRespawnValues();
    }
    if (!platform::isMine(car)) return;
    currentViewID = car.get<platform::NetworkView>()->id;
    currentControllingObject = car;
}

void networkMainData::addChar(SceneObject& character) {
    const auto* owner = ownerOf(&character);
    const int slot = owner ? slotOf(owner->userID) : -1;
    if (slot >= 0) characterList[slot] = character;
    if (platform::isMine(character)) myCharacter = character;
}

// --- roles

bool networkMainData::isCurrentlyWanted() const {
    const auto* me = rooms().me();
    return me && isPlayerCurrentlyWanted(me->userID);
}

bool networkMainData::isPlayerCurrentlyWanted(std::string_view playerID) const {
    const arrowManager* roles = arrows();
    return roles && roles->isWanted(playerID);
}

bool networkMainData::isSpared() const {
    constexpr double spared = 3;  // s
    return isCurrentlyWanted() && engine().clock.now() < wantedTime + spared;
}

}  // namespace game
