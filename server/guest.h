#pragma once

#include <cstdint>
#include <span>

#include "platform/network/wire/protocol.h"

namespace server {

namespace wire = platform::wire;

class Room;

using LineId = uint32_t;

/// The lines to the players, whatever carries them.
class Lines {
public:
    virtual ~Lines() = default;
    virtual double now() const = 0;  ///< s since the host began
    virtual void send(std::span<const LineId> to, const platform::Bytes& message, wire::Delivery delivery) = 0;
    virtual void hangUp(LineId line) = 0;  ///< once all that was sent before has arrived

    void tell(std::span<const LineId> to, const wire::Notice& notice,
              wire::Delivery delivery = wire::Delivery::ordered) {
        if (!to.empty()) send(to, platform::encode(notice), delivery);
    }
    void tell(LineId to, const wire::Notice& notice) { tell(std::span(&to, 1), notice); }
};

/// Somebody on a line, from its opening to its end.
struct Guest {
    enum class Stage { challenged, proving, waiting, welcome };

    LineId line = 0;
    Stage stage = Stage::challenged;
    platform::Nonce nonce{};  ///< to be signed
    double since = 0;         ///< s, when this stage began
    double heard = 0;         ///< s, the last message of any kind
    double played = 0;        ///< s, the last message to his room
    double budget = 0;        ///< bytes that he may send at once
    size_t friends = 0;       ///< whom he watches

    wire::Door door = wire::Door::rooms;
    std::string gameVersion;
    wire::Player player;
    Room* room = nullptr;
};

}  // namespace server
