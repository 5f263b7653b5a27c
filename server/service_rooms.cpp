#include <algorithm>

#include "server/service.h"

namespace server {

Room* Service::room(const std::string& id) const {
    const auto found = rooms_.find(id);
    return found == rooms_.end() ? nullptr : found->second.get();
}

void Service::post(const Room& room) {
    directory_.post(room.news(options_.address));
}

void Service::join(Guest& guest, Room& room, const std::vector<std::string>& party) {
    for (const std::string& userID : party)
        if (std::find(room.rules.expected.begin(), room.rules.expected.end(), userID) == room.rules.expected.end())
            room.rules.expected.push_back(userID);
    if (!party.empty()) room.tellAll(wire::NewRules{room.rules});
    room.enter(guest);
    post(room);
}

void Service::leaveRoom(Guest& guest) {
    Room& room = *guest.room;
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
    if (from.room || request.party.size() > wire::largestRoom) return;
    const int places = std::max<int>(1, static_cast<int>(request.party.size()));
    const news::Room* best = directory_.fullestRoom(from.gameVersion, places, places > 1 ? request.size : 0,
                                                    request.onlyHere ? options_.address : std::string());
    if (!best && !request.newRoom.empty())  // at once, or players who come together would each sit in a room of his own
        return handle(from, wire::CreateRoom{request.newRoom, request.size, request.party});
    if (!best) return lines_.tell(from.line, wire::NotJoined{wire::JoinFailure::noneOpen});
    if (Room* here = room(best->id)) return join(from, *here, request.party);
    lines_.tell(from.line, wire::PassedOn{best->address});
}

void Service::handle(Guest& from, const wire::JoinNamed& request) {
    if (from.room) return;
    const std::string id = roomID(from.gameVersion, request.room);
    if (Room* here = room(id)) {
        if (here->hasPlacesFor(from.player.userID, {})) return join(from, *here, {});
        return lines_.tell(from.line, wire::NotJoined{wire::JoinFailure::full});
    }
    const news::Room* elsewhere = request.onlyHere ? nullptr : directory_.room(id);
    if (elsewhere) return lines_.tell(from.line, wire::PassedOn{elsewhere->address});
    lines_.tell(from.line, wire::NotJoined{wire::JoinFailure::noSuchRoom});
}

void Service::handle(Guest& from, const wire::CreateRoom& request) {
    if (from.room || request.party.size() > wire::largestRoom) return;
    const std::string id = roomID(from.gameVersion, request.room);
    if (request.room.empty() || directory_.room(id))
        return lines_.tell(from.line, wire::NotJoined{wire::JoinFailure::nameTaken});
    const wire::RoomRules rules{.size = std::clamp(request.size, 1, wire::largestRoom), .expected = {}};
    auto& room = rooms_[id] = std::make_unique<Room>(lines_, log_, id, request.room, rules);
    join(from, *room, request.party);
}

void Service::handle(Guest& from, const wire::LeaveRoom&) {
    if (from.room) leaveRoom(from);
    lines_.tell(from.line, wire::LeftRoom{});
}

void Service::handle(Guest& from, const wire::FindPlayers& request) {
    wire::FoundPlayers found;
    for (const std::string& userID : request.userIDs)
        if (directory_.user(Door::rooms, userID)) found.online.push_back(userID);
    lines_.tell(from.line, found);
}

void Service::handle(Guest& from, const wire::OpenRoom& request) {
    if (!from.room || !from.room->isMaster(from)) return;
    from.room->rules.isOpen = request.isOpen;
    from.room->tellAll(wire::NewRules{from.room->rules});
    post(*from.room);
}

void Service::handle(Guest& from, const wire::ExpectPlayers& request) {
    if (!from.room || !from.room->isMaster(from) || from.room->rules.expected != request.before ||
        request.after.size() > wire::largestRoom)
        return;
    from.room->rules.expected = request.after;
    from.room->tellAll(wire::NewRules{from.room->rules});
    post(*from.room);
}

}  // namespace server
