#pragma once

#include <memory>
#include <optional>
#include <string>

#include "platform/network/wire/protocol.h"

namespace platform {

/// A line from this game to a host of the online service. Its end hangs up; what was sent before still arrives.
class Line {
public:
    enum class State { dialling, open, ended };
    struct Message {
        Bytes bytes;
        double arrived = 0;  ///< s on the carrier's clock
    };

    virtual ~Line() = default;
    virtual State state() const = 0;
    virtual void send(const Bytes& message, wire::Delivery delivery) = 0;
    virtual std::optional<Message> receive() = 0;  ///< the next that has arrived
};

/// What opens lines: the network, or a test's memory.
class Carrier {
public:
    virtual ~Carrier() = default;
    virtual std::unique_ptr<Line> dial(const std::string& address) = 0;
    virtual double now() const = 0;  ///< s, steady; goes on while a scene loads
};

}  // namespace platform
