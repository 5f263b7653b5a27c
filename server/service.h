#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/log.h"
#include "server/directory.h"
#include "server/guest.h"
#include "server/room.h"

namespace server {

/// The online mode is open, for the version that was built with this service.
std::string defaultSettings();

struct ServiceOptions {
    std::string region = "local";              ///< its code, as players see it
    std::string address;                       ///< of this host, for players on other hosts of the region
    std::string settings = defaultSettings();  ///< what games read from afar, as a JSON object
};

/// The online service without its sockets: takes messages and gives messages. It lets players in, finds them a room and
/// carries their chat; what happens inside a room is Room's.
class Service {
public:
    Service(Lines& lines, Directory& directory, platform::Log& log, ServiceOptions options);

    // --- the carrier tells
    void opened(LineId line);
    void received(LineId line, std::span<const uint8_t> message);
    void ended(LineId line);
    void update();  ///< many times a second: poses go out, those who wait are answered

    int roomSize;  ///< players in each room that opens from now on, as the settings say
    size_t guestCount() const { return guests_.size(); }
    size_t roomCount() const { return rooms_.size(); }

private:
    /// What those at one address may still do, together.
    struct Address {
        Allowance newNumbers{30, 1 / 3600.0};  ///< a household or a class fits
        Allowance cutOffs{20, 0.1};            ///< lines that end for sending too much; then no new one is answered
        Allowance keptPlaces{6, 0.25};         ///< for companions, of three parties at once: they never fill a room
    };

    void carryOut(Guest& from, const wire::Request& request);
    void tidy();

    // --- who comes in (service.cpp)
    void handle(Guest& from, const wire::AskSettings& request);
    void handle(Guest& from, const wire::Hello& request);
    void handle(Guest& from, const wire::AskTime& request);
    void prove(Guest& guest);
    void letIn(Guest& guest);
    void refuse(Guest& guest, wire::Refusal why, const std::string& sentence);
    void fault(Guest& from, const std::string& what);
    bool spend(Guest& guest, double bytes);
    Guest* guest(LineId line) const;
    Guest* guest(wire::Door door, const std::string& userID) const;
    void enter(Guest& guest, Guest::Stage stage);

    // --- finding a room (service_rooms.cpp)
    void handle(Guest& from, const wire::Introduce& request);
    void handle(Guest& from, const wire::JoinAny& request);
    void handle(Guest& from, const wire::JoinNamed& request);
    void handle(Guest& from, const wire::CreateRoom& request);
    void handle(Guest& from, const wire::LeaveRoom& request);
    void handle(Guest& from, const wire::ExpectPlayers& request);
    std::vector<std::string> comers(const Guest& from, const std::vector<std::string>& party) const;
    void join(Guest& guest, Room& room, const std::vector<std::string>& comers);
    void leaveRoom(Guest& guest);
    void post(const Room& room);
    Room* room(const std::string& id) const;

    // --- chat (service_chat.cpp)
    void handle(Guest& from, const wire::WatchFriends& request);
    void handle(Guest& from, const wire::SetStatus& request);
    void handle(Guest& from, const wire::SendPrivate& request);
    void stopWatching(const Guest& guest);
    void hear(const News& news);

    Lines& lines_;
    Directory& directory_;
    platform::Log& log_;
    const ServiceOptions options_;
    std::unordered_map<LineId, std::unique_ptr<Guest>> guests_;
    std::map<std::string, LineId> online_[static_cast<int>(Door::count)];  // those on this host, by user id
    std::set<LineId> arriving_;                                            // not yet welcome
    std::map<std::string, std::unique_ptr<Room>> rooms_;                   // by id
    std::map<std::string, std::set<LineId>> watchers_;                     // of a friend, by his user id
    std::map<uint32_t, Address> addresses_;                                // of those who have done any of it
    int cutOff_ = 0;                                                       // lines, since the last report
    double tidied_ = 0;                                                    // s
};

}  // namespace server
