#pragma once

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/network/wire/protocol.h"

struct _ENetHost;
struct _ENetPeer;

namespace platform {

class Datagrams;

/// This machine's end of real lines: dials others, or lets others dial. For one thread at a time.
class Endpoint {
public:
    using LineId = uint32_t;

    struct Options {
        int port = 0;                     ///< others dial it; 0: any free one
        bool isOpen = false;              ///< others may dial
        bool onlyThisMachine = true;      ///< and they have to be programs of this machine
        size_t lines = 16;                ///< at most, 4095 can be
        size_t linesPerAddress = 4095;    ///< from one other machine
        size_t longestMessage = 1 << 20;  ///< bytes; whoever sends a longer one loses his line
        size_t mostWaiting = 1 << 22;     ///< bytes; whoever lets more wait for him loses his line, too
    };
    struct Event {
        enum class Kind { opened, received, ended };
        Kind kind = Kind::received;
        LineId line = 0;
        Bytes message{};
    };

    explicit Endpoint(const Options& options);
    ~Endpoint();  ///< whoever is still there hears of it
    Endpoint(const Endpoint&) = delete;
    Endpoint& operator=(const Endpoint&) = delete;

    /// False when the port is taken, or the machine has no network.
    bool stands() const { return host_ != nullptr; }
    int port() const;

    /// Numbers that say where a name is; none if nobody knows. It may take seconds.
    static std::optional<uint32_t> find(const std::string& name);
    LineId dial(uint32_t address, int port);  ///< 0 when no line is left
    void send(LineId to, const Bytes& message, wire::Delivery delivery);
    void hangUp(LineId line);  ///< once all that was sent before has arrived
    bool isIdle() const { return peers_.empty(); }
    uint32_t addressOf(LineId line) const;  ///< of the machine at the other end

    /// What has happened on the lines, one thing after the other. Sends what waits, too.
    std::optional<Event> next();
    /// Lets more come in for so many seconds, as a look at all lines costs as much as many messages. When more has come
    /// already, it goes on at once.
    void wait(double seconds) const;

private:
    struct Peer {
        _ENetPeer* peer = nullptr;
        uint32_t heard = 0;  // ms, the last message
        size_t waiting = 0;  // bytes that have not arrived there
    };

    Peer* peer(LineId line);
    LineId add(_ENetPeer* peer);
    void forget(_ENetPeer& peer);
    void cutOff(LineId line);
    void tend();

    const Options options_;
    _ENetHost* host_ = nullptr;
    std::unique_ptr<Datagrams> datagrams_;
    std::unordered_map<LineId, Peer> peers_;
    std::set<LineId> givenUp_;    // before anybody had answered
    std::vector<LineId> cutOff_;  // which nobody has been told yet
    uint32_t tended_ = 0;         // ms
    LineId lastLine_ = 0;
};

}  // namespace platform
