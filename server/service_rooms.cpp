/*
 * Handles what guests ask about rooms: to enter any room, a named one or a new one, and to leave.
 * The rooms of this host live in rooms_, while directory_ also knows those of other hosts, for
 * which the guest gets an address instead of a place. The ways in end in join and the way out in
 * leaveRoom, and both post the room's new state to the directory that later requests consult.
 */
#include <algorithm>
#include <utility>

#include "server/service.h"

namespace server {

Room* Service::room(const std::string& id) const {
    const auto found = rooms_.find(id);
    return found == rooms_.end() ? nullptr : found->second.get();
}

void Service::post(const Room& room) {
    directory_.post(room.news(options_.address));
}

/// Who needs a place: the asker and his companions who are online. Anybody could fill a room with other names.
std::vector<std::string> Service::comers(const Guest& from, const std::vector<std::string>& party) const {
    // The asker comes first and counts towards largestParty. Who is offline or named twice is
    // skipped, not refused.
    std::vector<std::string> comers{from.player.userID};
    for (const std::string& userID : party)
        if (comers.size() < wire::largestParty && directory_.user(Door::rooms, userID) &&
            std::ranges::count(comers, userID) == 0)
            comers.push_back(userID);
    return comers;
}

/// Companions who never come would fill all rooms, if one address could have places kept for any number of them.
void Service::join(Guest& guest, Room& room, const std::vector<std::string>& comers) {
    // Made a double before the subtraction: the empty list that JoinNamed passes gives -1 and
    // keeps no places, where size_t would wrap to a huge number. With too little allowance left
    // the guest still enters, but without places for his companions.
    const auto companions = static_cast<double>(comers.size()) - 1;
    Allowance& keptPlaces = addresses_[lines_.addressOf(guest.line)].keptPlaces;
    if (companions > 0 && keptPlaces.left(lines_.now()) >= companions) {
        keptPlaces.spend(companions, lines_.now());
        room.expect(comers);
        room.tellAll(wire::NewRules{room.rules});
    }
    room.enter(guest);
    post(room);
}

void Service::leaveRoom(Guest& guest) {
    Room& room = *guest.room;
    // Counts departures from the same room in a row: leaving A, A, B gives 1, 2, 1. From 2 on,
    // JoinAny no longer sends him back there.
    guest.timesLeft = std::exchange(guest.left, room.id) == room.id ? guest.timesLeft + 1 : 1;
    room.leave(guest);
    // Must come before the erase, which destroys the room behind this reference.
    post(room);
    if (room.isEmpty()) rooms_.erase(room.id);
}

void Service::handle(Guest& from, const wire::Introduce& request) {
    from.player.name = request.name;
    from.player.properties = request.properties;
    if (from.room) from.room->tellAll(wire::PlayerChanged{from.player});
}

void Service::handle(Guest& from, const wire::JoinAny& request) {
    const std::vector<std::string> comers = this->comers(from, request.party);
    if (from.room) return;
    const news::Room* best = directory_.fullestRoom({.gameVersion = from.gameVersion,
                                                     .places = static_cast<int>(comers.size()),
                                                     .onlyAt = request.onlyHere ? options_.address : std::string(),
                                                     .left = from.left});
    // Where few play he goes back, or they would wait for each other. But who leaves it again may have his reasons.
    if (best && best->id == from.left && from.timesLeft > 1) best = nullptr;
    if (!best && !request.newRoom.empty())  // at once, or players who come together would each sit in a room of his own
        return handle(from, wire::CreateRoom{request.newRoom, request.party});
    if (!best) return from.tell(wire::NotJoined{wire::JoinFailure::noneOpen});
    // The best room may be on another host; then he only learns its address and has to ask there.
    if (Room* here = room(best->id)) return join(from, *here, comers);
    from.tell(wire::PassedOn{best->address});
}

void Service::handle(Guest& from, const wire::JoinNamed& request) {
    if (from.room) return;
    const std::string id = roomID(from.gameVersion, request.room);
    // This host's own rooms come first, so a full one here is answered at once, without asking the
    // directory.
    if (Room* here = room(id)) {
        if (here->hasPlaceFor(from.player.userID)) return join(from, *here, {});
        return from.tell(wire::NotJoined{wire::JoinFailure::full});
    }
    const news::Room* elsewhere = request.onlyHere ? nullptr : directory_.room(id);
    if (elsewhere) return from.tell(wire::PassedOn{elsewhere->address});
    from.tell(wire::NotJoined{wire::JoinFailure::noSuchRoom});
}

void Service::handle(Guest& from, const wire::CreateRoom& request) {
    const std::vector<std::string> comers = this->comers(from, request.party);
    if (from.room) return;
    if (!wire::isNumber(request.room)) return fault(from, "a room without a world");
    const std::string id = roomID(from.gameVersion, request.room);
    // Asks the directory, not rooms_, so that a name in use on another host is refused too.
    if (directory_.room(id)) return from.tell(wire::NotJoined{wire::JoinFailure::nameTaken});
    const int size = std::max(roomSize, static_cast<int>(comers.size()));
    auto& room = rooms_[id] =
        std::make_unique<Room>(lines_, log_, id, request.room, wire::RoomRules{.size = size, .expected = {}});
    join(from, *room, comers);
}

void Service::handle(Guest& from, const wire::LeaveRoom&) {
    // Done while he is still inside, since leaveRoom may destroy the room.
    if (from.room && from.room->stopExpecting(from.player.userID)) from.room->tellAll(wire::NewRules{from.room->rules});
    if (from.room) leaveRoom(from);
    from.tell(wire::LeftRoom{});
}

void Service::handle(Guest& from, const wire::ExpectPlayers& request) {
    // The list must still be the one the master started from; a change based on an outdated list
    // is dropped without an answer.
    if (!from.room || !from.room->isMaster(from) || from.room->rules.expected != request.before) return;
    from.room->expectOnly(request.after);
    from.room->tellAll(wire::NewRules{from.room->rules});
    post(*from.room);
}

}  // namespace server
