/*
 * Answers who is who in a match and where, and registers the messages by which the games of a room
 * tell one another of it. A player's slot, his index in the room's playerIDs, is the key to
 * everything: the lists of cars, characters and deeds are read by the same index. Vehicles and
 * characters enter themselves through addCar and addChar, and the look-ups work from these lists.
 * Roles are kept by the arrowManager and only asked for here.
 */
#include "online/networkMainData.h"

#include <algorithm>

#include "avatar/characterInput.h"
#include "online/arrowManager.h"
#include "online/networkManagerRooms.h"

/// What the games of a room tell one another; who is who in a match, and where.
namespace game {

namespace {

using platform::MaySend;
using platform::Within;

// Null for a missing object, for one without a network view and for one that has no owner, so that
// callers need a single test.
const platform::RoomPlayer* ownerOf(const SceneObject* object) {
    const auto* view = object ? object->get<platform::NetworkView>() : nullptr;
    return view ? view->owner() : nullptr;
}

}  // namespace

/// All that the games tell one another, who may say it, and within which bounds.
void networkMainData::onCreate() {
    constexpr Within yesOrNo{0, 1}, time{0, 1e10};                   // s
    constexpr Within place{0, slots - 1}, anywhere{-1000, 17000};    // in the lobby; units, a little more than the map
    constexpr Within object{1, 1e9}, item{-9999, -1}, holder{1, 8};  // ids; letters, of a player's or an item's
    constexpr Within health{0, 5000}, hearts{0, 10};                 // of the strongest vehicle; on foot
    view_ = get<platform::NetworkView>();
    // Spares each line below the view and the receiver. The bounds stand in the order of the
    // operation's arguments: setInCar takes a yes or no, then an object's id.
    const auto takes = [this](const char* name, MaySend who, auto operation, auto... bounds) {
        view_->takes(name, who, *this, operation, bounds...);
    };
    // Whatever settles the match for all, such as the time, the start and the change of roles, is
    // accepted from the master alone. Players may report their own state and ask for a role.
    takes("receiveMasterTime", MaySend::master, &networkMainData::receiveMasterTime, time);
    takes("pickWantedLocal", MaySend::master, &networkMainData::pickWantedLocal, place);
    takes("correctWantedIDs", MaySend::master, &networkMainData::correctWantedIDs, place);
    takes("disableUI", MaySend::master, &networkMainData::disableUI);
    takes("isReady", MaySend::anyone, &networkMainData::isReady);
    takes("startForAll", MaySend::master, &networkMainData::startForAll, time);
    takes("setInCar", MaySend::anyone, &networkMainData::setInCar, yesOrNo, object);
    takes("setHealth", MaySend::anyone, &networkMainData::setHealth, health, object);
    takes("setDisableInstap", MaySend::anyone, &networkMainData::setDisableInstap, object);
    takes("setCharHealth", MaySend::anyone, &networkMainData::setCharHealth, hearts);
    takes("makeRagdoll", MaySend::anyone, &networkMainData::makeRagdoll);
    takes("shootBullet", MaySend::anyone, &networkMainData::shootBullet);
    takes("setShootHeliByObj", MaySend::anyone, &networkMainData::setShootHeliByObj, object, object);
    takes("setShootHeliByPos", MaySend::anyone, &networkMainData::setShootHeliByPos, object, anywhere);
    takes("removeWanted", MaySend::anyone, &networkMainData::removeWanted, holder, anywhere);
    takes("tryToPickupWantedItem", MaySend::anyone, &networkMainData::tryToPickupWantedItem, item);
    takes("switchWanted", MaySend::master, &networkMainData::switchWanted, holder, holder);
    takes("switchWantedByArrest", MaySend::master, &networkMainData::switchWantedByArrest, holder, holder);
    takes("updateRoles", MaySend::master, &networkMainData::updateRoles, holder);
    rooms().listeners.add(*this);
}

arrowManager* networkMainData::arrows() const {
    return find<arrowManager>("arrowManager");
}

// --- players

int networkMainData::slotOf(std::string_view userID) const {
    // The index is -1 for a stranger, and for an empty id without any search. Callers have to test
    // it before they use it on a list.
    const auto& places = get<networkManagerRooms>()->playerIDs;
    const auto found = userID.empty() ? places.end() : std::find(places.begin(), places.end(), userID);
    return found == places.end() ? -1 : static_cast<int>(found - places.begin());
}

SceneObject* networkMainData::whereIs(std::string_view userID) const {
    const int slot = slotOf(userID);
    if (slot < 0) return nullptr;
    // A car goes before the character, since whoever drives is where his vehicle is. The result is
    // null if the slot has neither.
    return carList[slot] ? carList[slot].get() : characterList[slot].get();
}

std::string_view networkMainData::driverOf(const SceneObject& vehicle) const {
    // The place in carList is also the place in playerIDs, so the two must keep the same order. An
    // empty answer means that nobody drives it.
    const auto seat = std::find(carList.begin(), carList.end(), &vehicle);
    if (seat == carList.end()) return {};
    return get<networkManagerRooms>()->playerIDs[seat - carList.begin()];
}

SceneObject* networkMainData::getCharacterWithUserID(std::string_view userID) const {
    const int slot = slotOf(userID);
    return slot < 0 ? nullptr : characterList[slot].get();
}

SceneObject* networkMainData::getObjectByViewID(int viewID) const {
    // The id may come from another game, and its object may be gone by now: then the answer is
    // null.
    const auto* view = rooms().view(viewID);
    return view ? &view->object() : nullptr;
}

// --- their objects

void networkMainData::addCar(SceneObject& car) {
    const auto* owner = ownerOf(&car);
    const int slot = owner ? slotOf(owner->userID) : -1;
    // A vehicle whose owner has no slot takes no seat, but may still become the controlled object
    // below.
    if (slot >= 0) {
        sit(slot, &car);
        deeds_[slot].vehicle = car;
        // By the room's time, unlike the sparing of a new wanted player, which goes by this
        // machine's clock.
        deeds_[slot].cameBack = rooms().now();
        // A new vehicle means that its owner is back, so a character that he already has is reset
        // for it.
        auto* walker = characterList[slot] ? characterList[slot]->get<characterInput>() : nullptr;
        if (walker) walker->setRespawnValues();
    }
    // The rest concerns only the game that owns the vehicle: what its player controls from now on,
    // and under which id.
    if (!platform::isMine(car)) return;
    currentViewID = car.get<platform::NetworkView>()->id;
    currentControllingObject = car;
}

void networkMainData::addChar(SceneObject& character) {
    const auto* owner = ownerOf(&character);
    const int slot = owner ? slotOf(owner->userID) : -1;
    // A later character simply takes the place of the earlier one in the slot.
    if (slot >= 0) characterList[slot] = character;
    if (platform::isMine(character)) myCharacter = character;
}

// --- roles

bool networkMainData::isCurrentlyWanted() const {
    // Without a local player in the room the answer is no.
    const auto* me = rooms().me();
    return me && isPlayerCurrentlyWanted(me->userID);
}

bool networkMainData::isPlayerCurrentlyWanted(std::string_view playerID) const {
    const arrowManager* roles = arrows();
    // Until there is an arrowManager in the scene nobody counts as wanted.
    return roles && roles->isWanted(playerID);
}

bool networkMainData::isSpared() const {
    constexpr double spared = 3;  // s
    // Whoever took the role at 40 s is spared until just before 43 s, and loses this at once if
    // the role goes to another.
    return isCurrentlyWanted() && engine().clock.now() < wantedTime + spared;
}

}  // namespace game
