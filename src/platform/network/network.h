#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/network/chat.h"
#include "platform/network/remoteSettings.h"
#include "platform/network/rooms.h"

namespace platform {

class Engine;
class Log;

/// The online service as one game sees it: read before the input of a frame, sent to at its end.
class Network {
public:
    explicit Network(Engine& engine) : engine_(engine) {}

    Rooms rooms{*this};              ///< meeting others, and playing with them
    Chat chat{*this};                ///< friends and private messages
    RemoteSettings settings{*this};  ///< what the service tells every game

    // --- where the service is
    std::vector<ServiceRegion> regions;  ///< none: this machine hosts for itself
    std::function<int()> hostHere;       ///< called before this machine is dialled: the port where somebody answers
    void useCarrier(Carrier& carrier) { carrier_ = &carrier; }  ///< in place of the real network

    // --- who the player is
    std::string userID;             ///< his number, 8 digits
    std::string gameVersion = "1";  ///< players of different ones never meet
    bool hasPassingID() const { return userID.starts_with('0'); }

    // --- called by the engine
    void receive();
    void send() { rooms.send(); }

    // --- for the parts above
    Engine& engine() const { return engine_; }
    Log& log() const;
    Carrier& carrier();
    std::unique_ptr<SealedLine> dial(const std::string& address);
    const Identity& identity();
    void takePassingID();  ///< for this time only: the service can't give him his own
    bool takeOtherID();    ///< which follows from his key, so that he has the same each time; false when all are taken
    /// Where a region can be reached; all of them for an empty code. Chat is in the first, so that friends meet.
    std::vector<ServiceRegion> places(const std::string& region);

private:
    Engine& engine_;
    Carrier* carrier_ = nullptr;
    std::unique_ptr<Carrier> ownCarrier_;
    std::optional<Identity> identity_;
};

}  // namespace platform
