#include "platform/network/wire/endpoint.h"

#include <enet/enet.h>

#include <cstdint>
#include <stdexcept>

namespace platform {

namespace {

enum Channel : uint8_t { ordered, latest, channels };

constexpr unsigned shortestPatience = 4000, longestPatience = 8000;  // ms without an answer, until a line has ended

void prepare() {
    static const bool ready = enet_initialize() == 0;
    if (!ready) throw std::runtime_error("this machine has no network");
}

Endpoint::LineId lineOf(const ENetPeer* peer) {
    return static_cast<Endpoint::LineId>(reinterpret_cast<uintptr_t>(peer->data));
}

}  // namespace

Endpoint::Endpoint(const Options& options) {
    prepare();
    ENetAddress address{options.onlyThisMachine ? ENET_HOST_TO_NET_32(0x7F000001u) : ENET_HOST_ANY,
                        static_cast<enet_uint16>(options.port)};
    host_ = enet_host_create(options.isOpen ? &address : nullptr, options.lines, channels, 0, 0);
    if (!host_) return;
    host_->duplicatePeers = options.linesPerAddress;
    host_->maximumPacketSize = options.longestMessage;
    host_->maximumWaitingData = 4 * options.longestMessage;
}

Endpoint::~Endpoint() {
    for (const auto& [line, peer] : peers_) enet_peer_disconnect_now(peer, 0);
    if (host_) enet_host_destroy(host_);
}

int Endpoint::port() const {
    ENetAddress address{};
    enet_socket_get_address(host_->socket, &address);
    return address.port;
}

ENetPeer* Endpoint::peer(LineId line) const {
    const auto found = peers_.find(line);
    return found == peers_.end() ? nullptr : found->second;
}

Endpoint::LineId Endpoint::add(ENetPeer* peer) {
    enet_peer_timeout(peer, 0, shortestPatience, longestPatience);
    peer->data = reinterpret_cast<void*>(uintptr_t{++lastLine_});
    peers_[lastLine_] = peer;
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

void Endpoint::send(std::span<const LineId> to, const Bytes& message, wire::Delivery delivery) {
    const bool isOrdered = delivery == wire::Delivery::ordered;
    ENetPacket* packet = enet_packet_create(
        message.data(), message.size(), isOrdered ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT);
    if (!packet) return;
    for (const LineId line : to)
        if (ENetPeer* receiver = peer(line)) enet_peer_send(receiver, isOrdered ? ordered : latest, packet);
    if (packet->referenceCount == 0) enet_packet_destroy(packet);
}

void Endpoint::hangUp(LineId line) {
    ENetPeer* leaver = peer(line);
    if (!leaver) return;
    // The answer may be on its way. It would end the next line that is dialled to the same place, so this one waits.
    if (leaver->state == ENET_PEER_STATE_CONNECTING)
        givenUp_.insert(line);
    else
        enet_peer_disconnect_later(leaver, 0);
}

/// The library will use this peer for somebody else.
void Endpoint::forget(ENetPeer& peer) {
    peers_.erase(lineOf(&peer));
    givenUp_.erase(lineOf(&peer));
    peer.data = nullptr;
}

std::optional<Endpoint::Event> Endpoint::next() {
    ENetEvent event;
    while (enet_host_service(host_, &event, 0) > 0) {
        if (event.type == ENET_EVENT_TYPE_CONNECT) {
            const LineId line = event.peer->data ? lineOf(event.peer) : add(event.peer);
            if (givenUp_.contains(line)) {
                enet_peer_disconnect(event.peer, 0);
                continue;
            }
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
        Event received{Event::Kind::received, line,
                       Bytes(event.packet->data, event.packet->data + event.packet->dataLength)};
        enet_packet_destroy(event.packet);
        return received;
    }
    return {};
}

void Endpoint::wait(double seconds) const {
    enet_uint32 condition = ENET_SOCKET_WAIT_RECEIVE;
    enet_socket_wait(host_->socket, &condition, static_cast<enet_uint32>(seconds * 1000));
}

}  // namespace platform
