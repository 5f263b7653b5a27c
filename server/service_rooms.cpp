#include <algorithm>

#include "server/service.h"

namespace server {

namespace {

constexpr double rest = 60;  // s after a place was kept in vain, until the same companion has another

}  // namespace

Room* Service::room(const std::string& id) const {
    const auto found = rooms_.find(id);
    return found == rooms_.end() ? nullptr : found->second.get();
}

void Service::post(const Room& room) {
    directory_.post(room.news(options_.address));
}

/// Who needs a place: the asker and his companions who are online. For others none is kept, or anybody could fill a
/// room with names; and each companion has one at a time, or a few who never come could fill all rooms.
std::vector<std::string> Service::comers(const Guest& from, const std::vector<std::string>& party) const {
    std::vector<std::string> comers{from.player.userID};
    for (const std::string& userID : party) {
        const auto next = nextPlace_.find(userID);
        const bool mayHaveOne = next == nextPlace_.end() || next->second < lines_.now();
        if (mayHaveOne && directory_.user(Door::rooms, userID) && std::ranges::count(comers, userID) == 0)
            comers.push_back(userID);
    }
    return comers;
}

void Service::join(Guest& guest, Room& room, const std::vector<std::string>& comers) {
    if (comers.size() > 1) {
        for (const std::string& userID : comers) nextPlace_[userID] = lines_.now() + Room::timeToCome + rest;
        room.expect(comers);
        room.tellAll(wire::NewRules{room.rules});
    }
    if (room.isExpected(guest.player.userID)) nextPlace_[guest.player.userID] = lines_.now() + Room::timeToCome;
    room.enter(guest);
    post(room);
}

void Service::leaveRoom(Guest& guest) {
    Room& room = *guest.room;
    guest.left = room.id;
    room.leave(guest);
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
    if (from.room || comers.size() > wire::largestRoom) return;
    const int places = static_cast<int>(comers.size());
    const news::Room* best = directory_.fullestRoom({.gameVersion = from.gameVersion,
                                                     .places = places,
                                                     .size = places > 1 ? request.size : 0,
                                                     .onlyAt = request.onlyHere ? options_.address : std::string(),
                                                     .notIn = from.left});
    if (!best && !request.newRoom.empty())  // at once, or players who come together would each sit in a room of his own
        return handle(from, wire::CreateRoom{request.newRoom, request.size, request.party});
    if (!best) return from.tell(wire::NotJoined{wire::JoinFailure::noneOpen});
    if (Room* here = room(best->id)) return join(from, *here, comers);
    from.tell(wire::PassedOn{best->address});
}

void Service::handle(Guest& from, const wire::JoinNamed& request) {
    if (from.room) return;
    const std::string id = roomID(from.gameVersion, request.room);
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
    if (from.room || comers.size() > wire::largestRoom) return;
    if (!wire::isRoomName(request.room)) return fault(from, "a room without a world");
    const std::string id = roomID(from.gameVersion, request.room);
    if (directory_.room(id)) return from.tell(wire::NotJoined{wire::JoinFailure::nameTaken});
    const int size = std::clamp(request.size, static_cast<int>(comers.size()), wire::largestRoom);
    auto& room = rooms_[id] =
        std::make_unique<Room>(lines_, log_, id, request.room, wire::RoomRules{.size = size, .expected = {}});
    join(from, *room, comers);
}

void Service::handle(Guest& from, const wire::LeaveRoom&) {
    const std::string& userID = from.player.userID;
    if (from.room && from.room->stopExpecting(userID)) {  // he did come, and may have another place at once
        nextPlace_.erase(userID);
        from.room->tellAll(wire::NewRules{from.room->rules});
    }
    if (from.room) leaveRoom(from);
    from.tell(wire::LeftRoom{});
}

void Service::handle(Guest& from, const wire::OpenRoom& request) {
    if (!from.room || !from.room->isMaster(from)) return;
    from.room->rules.isOpen = request.isOpen;
    from.room->tellAll(wire::NewRules{from.room->rules});
    post(*from.room);
}

void Service::handle(Guest& from, const wire::ExpectPlayers& request) {
    if (!from.room || !from.room->isMaster(from) || from.room->rules.expected != request.before) return;
    from.room->expectOnly(request.after);
    from.room->tellAll(wire::NewRules{from.room->rules});
    post(*from.room);
}

}  // namespace server
