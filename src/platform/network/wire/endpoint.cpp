#include "platform/network/wire/endpoint.h"

#include <enet/enet.h>

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <span>
#include <stdexcept>
#include <thread>

#include "platform/network/wire/datagrams.h"

namespace platform {

namespace {

enum Channel : uint8_t { ordered, latest, channels };

constexpr unsigned dialling = 8000;       // ms without an answer, until nobody is there
constexpr unsigned beginning = 3000;      // ms that a caller has to finish what he has begun
constexpr size_t shareOfBeginners = 10;   // of the lines of one address: so many may only just begin
constexpr unsigned longestStall = 60000;  // ms without an answer to what was sent, while messages still come
constexpr unsigned longestPause = 1000;   // ms until something lost is sent again
constexpr int tending = 100;              // ms between two looks at all lines
constexpr size_t costOfMessage = 200;     // bytes of memory besides its own
constexpr int mostOvertaking = 1200;      // messages that come before a lost one; a host lets fewer wait for a game
constexpr int socketBuffer = 1 << 22;     // bytes; thousands of players speak while a busy machine does something else

/// Bytes; a message that is sent in parts has no shorter one, but for the last.
constexpr size_t shortestPart =
    ENET_PROTOCOL_MINIMUM_MTU - sizeof(ENetProtocolHeader) - sizeof(ENetProtocolSendFragment);

void prepare() {
    static const bool ready = enet_initialize() == 0;
    if (!ready) throw std::runtime_error("this machine has no network");
}

Endpoint::LineId lineOf(const ENetPeer* peer) {
    return static_cast<Endpoint::LineId>(reinterpret_cast<uintptr_t>(peer->data));
}

void setTimeout(ENetPeer* peer, unsigned time) {
    enet_peer_timeout(peer, 0, time, time);
}

/// What was lost is sent again after one pause, however often. The library would double it each time, and let all that
/// follows wait as long: on a bad line, news would soon be ten seconds old.
void keepTrying(ENetPeer& peer) {
    const enet_uint32 pause = std::min(peer.roundTripTime + 4 * peer.roundTripTimeVariance, longestPause);
    for (auto* i = enet_list_begin(&peer.sentReliableCommands); i != enet_list_end(&peer.sentReliableCommands);
         i = enet_list_next(i)) {
        auto& command = *reinterpret_cast<ENetOutgoingCommand*>(i);
        command.roundTripTimeout = std::min(command.roundTripTimeout, pause);
        peer.nextTimeout = std::min(peer.nextTimeout, command.sentTime + command.roundTripTimeout);
    }
}

bool isBeginner(const ENetPeer& peer) {
    return peer.state == ENET_PEER_STATE_ACKNOWLEDGING_CONNECT;
}

std::span<ENetPeer> placesOf(ENetHost& host) {
    return {host.peers, host.peerCount};
}

/// Anybody can begin lines in another's name, and each takes a place.
bool isOneCallTooMany(ENetHost& host) {
    const auto begun = std::ranges::count_if(placesOf(host), [&](const ENetPeer& peer) {
        return isBeginner(peer) && peer.address.host == host.receivedAddress.host;
    });
    return static_cast<size_t>(begun) > host.duplicatePeers / shareOfBeginners;
}

/// Of a command and what it brings of a message; 0 for what no game and no host sends. The library would make room for
/// a million parts of nothing, and keep all that waits for a message that never comes.
size_t lengthOf(const ENetProtocol& command, const ENetPeer& sender) {
    const auto kind = static_cast<enet_uint8>(command.header.command & ENET_PROTOCOL_COMMAND_MASK);
    const size_t head = kind < ENET_PROTOCOL_COMMAND_COUNT ? enet_protocol_command_size(kind) : 0;
    const auto with = [&](enet_uint16 message, enet_uint16 number, int mayOvertake) {
        if (command.header.channelID >= sender.channelCount) return size_t{0};
        const int next = sender.channels[command.header.channelID].incomingReliableSequenceNumber;
        const auto overtakes = static_cast<int16_t>(ENET_NET_TO_HOST_16(number) - next);
        return overtakes <= mayOvertake ? head + ENET_NET_TO_HOST_16(message) : 0;
    };
    const enet_uint16 number = command.header.reliableSequenceNumber;
    const ENetProtocolSendFragment& part = command.sendFragment;
    const size_t parts = ENET_NET_TO_HOST_32(part.fragmentCount), whole = ENET_NET_TO_HOST_32(part.totalLength);
    const bool isInParts = parts <= whole / shortestPart + 1;
    switch (kind) {
        case ENET_PROTOCOL_COMMAND_SEND_RELIABLE:
            return with(command.sendReliable.dataLength, number, mostOvertaking);
        case ENET_PROTOCOL_COMMAND_SEND_FRAGMENT:
            return isInParts ? with(part.dataLength, part.startSequenceNumber, mostOvertaking) : 0;
        case ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE:
            return with(command.sendUnreliable.dataLength, number, 0);
        case ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE_FRAGMENT:
            return isInParts ? with(part.dataLength, number, 0) : 0;
        case ENET_PROTOCOL_COMMAND_SEND_UNSEQUENCED:
            return 0;
        default:
            return head;
    }
}

/// Looks at each datagram before the library does: true drops it. What follows something strange is cut off, as if it
/// had been lost.
int isRefused(ENetHost* host, ENetEvent*) {
    enet_uint16 receiver = 0;
    if (host->receivedDataLength < sizeof receiver) return false;
    std::memcpy(&receiver, host->receivedData, sizeof receiver);
    receiver = ENET_NET_TO_HOST_16(receiver);
    const size_t place = receiver & ENET_PROTOCOL_MAXIMUM_PEER_ID;
    if (place == ENET_PROTOCOL_MAXIMUM_PEER_ID) return isOneCallTooMany(*host);
    if (place >= host->peerCount) return true;
    size_t at = receiver & ENET_PROTOCOL_HEADER_FLAG_SENT_TIME ? sizeof(ENetProtocolHeader) : sizeof receiver;
    while (at < host->receivedDataLength) {
        const auto& command = *reinterpret_cast<const ENetProtocol*>(host->receivedData + at);
        const size_t length = lengthOf(command, host->peers[place]);
        if (length == 0) host->receivedDataLength = at;
        at += length;
    }
    return false;
}

}  // namespace

Endpoint::Endpoint(const Options& options) : options_(options) {
    prepare();
    ENetAddress address{options.onlyThisMachine ? ENET_HOST_TO_NET_32(0x7F000001u) : ENET_HOST_ANY,
                        static_cast<enet_uint16>(options.port)};
    host_ = enet_host_create(options.isOpen ? &address : nullptr, options.lines, channels, 0, 0);
    if (!host_) return;
    datagrams_ = std::make_unique<Datagrams>(host_->socket);
    for (const ENetSocketOption buffer : {ENET_SOCKOPT_RCVBUF, ENET_SOCKOPT_SNDBUF})
        enet_socket_set_option(host_->socket, buffer, socketBuffer);
    host_->duplicatePeers = options.linesPerAddress;
    host_->intercept = isRefused;
    host_->maximumPacketSize = options.longestMessage;
    host_->maximumWaitingData = 4 * options.longestMessage;
}

Endpoint::~Endpoint() {
    if (!host_) return;
    {
        const Datagrams::Use use(*datagrams_);
        for (const auto& [line, held] : peers_) enet_peer_disconnect_now(held.peer, 0);
    }
    enet_host_destroy(host_);
}

int Endpoint::port() const {
    ENetAddress address{};
    enet_socket_get_address(host_->socket, &address);
    return address.port;
}

Endpoint::Peer* Endpoint::peer(LineId line) {
    const auto found = peers_.find(line);
    return found == peers_.end() ? nullptr : &found->second;
}

uint32_t Endpoint::addressOf(LineId line) const {
    const auto found = peers_.find(line);
    return found == peers_.end() ? 0 : found->second.peer->address.host;
}

Endpoint::LineId Endpoint::add(ENetPeer* peer) {
    setTimeout(peer, dialling);
    peer->data = reinterpret_cast<void*>(uintptr_t{++lastLine_});
    peers_[lastLine_] = {.peer = peer, .heard = enet_time_get()};
    return lastLine_;
}

std::optional<uint32_t> Endpoint::find(const std::string& name) {
    prepare();
    ENetAddress address{};
    if (enet_address_set_host(&address, name.c_str()) != 0) return {};
    return address.host;
}

Endpoint::LineId Endpoint::dial(uint32_t address, int port) {
    const ENetAddress there{address, static_cast<enet_uint16>(port)};
    ENetPeer* peer = enet_host_connect(host_, &there, channels, 0);
    return peer ? add(peer) : 0;
}

void Endpoint::send(LineId to, const Bytes& message, wire::Delivery delivery) {
    Peer* receiver = peer(to);
    if (!receiver) return;
    const bool isOrdered = delivery == wire::Delivery::ordered;
    ENetPacket* packet = enet_packet_create(
        message.data(), message.size(), isOrdered ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT);
    if (!packet) return;
    packet->userData = &receiver->waiting;
    packet->freeCallback = [](ENetPacket* gone) {
        *static_cast<size_t*>(gone->userData) -= gone->dataLength + costOfMessage;
    };
    receiver->waiting += message.size() + costOfMessage;
    if (enet_peer_send(receiver->peer, isOrdered ? ordered : latest, packet) != 0) enet_packet_destroy(packet);
    if (receiver->waiting > options_.mostWaiting) cutOff(to);
}

void Endpoint::hangUp(LineId line) {
    const Peer* leaver = peer(line);
    if (!leaver) return;
    const Datagrams::Use use(*datagrams_);
    // The answer may be on its way. It would end the next line that is dialled to the same place, so this one waits.
    if (leaver->peer->state == ENET_PEER_STATE_CONNECTING)
        givenUp_.insert(line);
    else
        enet_peer_disconnect_later(leaver->peer, 0);
}

/// The library will use this peer for somebody else.
void Endpoint::forget(ENetPeer& peer) {
    peers_.erase(lineOf(&peer));
    givenUp_.erase(lineOf(&peer));
    peer.data = nullptr;
}

/// At once, with all that waits for him.
void Endpoint::cutOff(LineId line) {
    ENetPeer& peer = *peers_.at(line).peer;
    const Datagrams::Use use(*datagrams_);
    enet_peer_disconnect_now(&peer, 0);
    forget(peer);
    cutOff_.push_back(line);
}

void Endpoint::tend() {
    const uint32_t now = enet_time_get();
    const auto since = [now](uint32_t time) { return static_cast<int32_t>(now - time); };  // the clock may be set back
    if (std::abs(since(tended_)) < tending) return;
    tended_ = now;
    for (ENetPeer& peer : placesOf(*host_))
        if (isBeginner(peer)) setTimeout(&peer, beginning);
    std::vector<LineId> silent;
    for (const auto& [line, held] : peers_) {
        keepTrying(*held.peer);
        if (held.peer->state == ENET_PEER_STATE_CONNECTING) continue;
        const int32_t silence = std::min(since(held.heard), since(held.peer->lastReceiveTime));
        if (silence > wire::longestSilence * 1000) silent.push_back(line);
    }
    for (const LineId line : silent) cutOff(line);
}

std::optional<Endpoint::Event> Endpoint::next() {
    const Datagrams::Use use(*datagrams_);
    tend();
    if (!cutOff_.empty()) {
        const LineId line = cutOff_.back();
        cutOff_.pop_back();
        return Event{Event::Kind::ended, line};
    }
    ENetEvent event;
    while (enet_host_service(host_, &event, 0) > 0) {
        if (event.type == ENET_EVENT_TYPE_CONNECT) {
            const LineId line = event.peer->data ? lineOf(event.peer) : add(event.peer);
            if (givenUp_.contains(line)) {
                enet_peer_disconnect(event.peer, 0);
                continue;
            }
            // The library counts from the first answer, which a host that falls asleep at once never sends.
            peer(line)->heard = event.peer->lastReceiveTime = enet_time_get();
            setTimeout(event.peer, longestStall);
            // It would drop poses whenever answers take a little longer; how much may be sent is bounded elsewhere.
            enet_peer_throttle_configure(event.peer, ENET_PEER_PACKET_THROTTLE_INTERVAL,
                                         ENET_PEER_PACKET_THROTTLE_SCALE, 0);
            return Event{Event::Kind::opened, line};
        }
        const LineId line = lineOf(event.peer);
        if (event.type == ENET_EVENT_TYPE_DISCONNECT) {
            forget(*event.peer);
            return Event{Event::Kind::ended, line};
        }
        if (Peer* sender = peer(line)) sender->heard = enet_time_get();
        Event received{Event::Kind::received, line,
                       Bytes(event.packet->data, event.packet->data + event.packet->dataLength)};
        enet_packet_destroy(event.packet);
        return received;
    }
    return {};
}

void Endpoint::wait(double seconds) const {
    if (!datagrams_->hasMore()) std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

}  // namespace platform
