#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>

#include "platform/network/wire/allowance.h"
#include "platform/network/wire/seal.h"

namespace server {

namespace wire = platform::wire;
using platform::Allowance;

class Room;

using LineId = uint32_t;

constexpr double costOfCarrying = 100;  // bytes that a message costs besides its own

/// The lines to the players, whatever carries them.
class Lines {
public:
    virtual ~Lines() = default;
    virtual double now() const = 0;                     ///< s since the host began
    virtual uint32_t addressOf(LineId line) const = 0;  ///< of the machine at its other end
    virtual void send(LineId to, const platform::Bytes& message, wire::Delivery delivery) = 0;
    virtual void hangUp(LineId line) = 0;  ///< once all that was sent before has arrived

    double carried = 0;  ///< bytes that the service has sent so far
};

/// Somebody on a line, from its opening to its end.
struct Guest {
    enum class Stage { unknown, proving, waiting, welcome };

    Guest(Lines& lines, LineId line) : lines(lines), line(line) {}

    void tell(const wire::Notice& notice, wire::Delivery delivery = wire::Delivery::ordered) {
        say(platform::encode(notice), delivery);
    }
    void say(const platform::Bytes& notice, wire::Delivery delivery) {
        lines.carried += static_cast<double>(notice.size()) + costOfCarrying;
        lines.send(line, seal.wrap(notice, delivery), delivery);
    }

    Lines& lines;
    const LineId line;
    platform::Seal seal{platform::Seal::End::service};
    Stage stage = Stage::unknown;
    double since = 0;   ///< s, when this stage began
    double asked = 0;   ///< s, when the region was asked whose his number is
    double heard = 0;   ///< s, the last message of any kind
    double played = 0;  ///< s, the last message to his room

    // What he may ask for, besides the most of each kind of message. A game at play sends about 2 kB a second.
    Allowance bytes{64'000, 16'000};
    Allowance taken{4, 0.1};  // of others, who have to walk then; in a crowd, a hunter arrests four a minute
    std::map<size_t, Allowance> messages{};  // by their place in the Request

    wire::Door door = wire::Door::rooms;
    std::string gameVersion;
    platform::PublicKey key{};
    bool isPassing = false;  ///< his number is for this time only
    wire::Player player;
    Room* room = nullptr;
    std::string left;               ///< id of the room that he was in last
    int timesLeft = 0;              ///< that one, in a row
    std::set<std::string> friends;  ///< user ids that he watches
};

}  // namespace server
