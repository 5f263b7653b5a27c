/*
 * Gathers the datagrams that the network library sends and takes into batches, so that one system
 * call moves many. The two functions at the end replace the library's own and reach the batches
 * through the innermost living Use of their thread. What is sent waits until the batch is full or
 * that Use ends; what has come is handed out one by one before the socket is asked again.
 */
#include "platform/network/wire/datagrams.h"

#include <enet/enet.h>

#include <algorithm>
#include <cstring>
#include <utility>

namespace platform {

namespace {

// The library's calls carry no object of ours, so they find it here. It is null while no Use
// lives.
thread_local Datagrams* used = nullptr;

}  // namespace

Datagrams::Use::Use(Datagrams& datagrams) : before_(std::exchange(used, &datagrams)) {}

Datagrams::Use::~Use() {
    used->flush();
    used = before_;
}

// The headers point into this same object, so a copied batch would still use the first one's
// memory.
Datagrams::Batch::Batch() {
    for (size_t i = 0; i < most; ++i) {
        blocks[i] = {bytes[i].data(), longest};
        msghdr& header = headers[i].msg_hdr;
        header.msg_name = &addresses[i];
        header.msg_namelen = sizeof addresses[i];
        header.msg_iov = &blocks[i];
        header.msg_iovlen = 1;
    }
}

size_t Datagrams::send(const sockaddr_in& to, std::span<const iovec> parts) {
    if (leave_.count == Batch::most) flush();
    const size_t place = leave_.count++;
    leave_.addresses[place] = to;
    size_t& length = leave_.blocks[place].iov_len;
    length = 0;
    for (const iovec& part : parts) {
        const size_t fits = std::min(part.iov_len, Batch::longest - length);
        std::memcpy(leave_.bytes[place].data() + length, part.iov_base, fits);
        length += fits;
    }
    return length;
}

/// One that the system refuses counts as lost on its way.
void Datagrams::flush() {
    for (size_t sent = 0; sent < leave_.count;) {
        const auto left = static_cast<unsigned>(leave_.count - sent);
        // A refusal gives -1, which counts as 1: if 4 of 10 leave and the fifth is refused, the
        // loop goes on with the sixth.
        sent += static_cast<size_t>(std::max(sendmmsg(socket_, &leave_.headers[sent], left, MSG_NOSIGNAL), 1));
    }
    leave_.count = 0;
}

size_t Datagrams::take(sockaddr_in& from, const iovec& place) {
    size_t length = 0;
    while (length == 0) {  // the library takes an empty one for the end of all
        if (taken_ == come_.count) {
            taken_ = 0;
            // With nothing waiting this gives -1, kept as 0, so the next take asks the socket
            // again.
            come_.count = static_cast<size_t>(
                std::max(recvmmsg(socket_, come_.headers.data(), Batch::most, MSG_DONTWAIT, nullptr), 0));
            if (come_.count == 0) return 0;
        }
        length = std::min<size_t>(come_.headers[taken_].msg_len, place.iov_len);
        std::memcpy(place.iov_base, come_.bytes[taken_].data(), length);
        from = come_.addresses[taken_++];
    }
    return length;
}

}  // namespace platform

// The library's own make a system call for each datagram. A program's function takes the place of a shared library's.

int enet_socket_send(ENetSocket, const ENetAddress* address, const ENetBuffer* buffers, size_t count) {
    sockaddr_in to{};
    to.sin_family = AF_INET;
    // The library holds the port in host order, but the address already in network order.
    to.sin_port = htons(address->port);
    to.sin_addr.s_addr = address->host;
    return static_cast<int>(platform::used->send(to, {reinterpret_cast<const iovec*>(buffers), count}));
}

int enet_socket_receive(ENetSocket, ENetAddress* address, ENetBuffer* buffers, size_t) {
    sockaddr_in from{};
    const size_t length = platform::used->take(from, *reinterpret_cast<const iovec*>(buffers));
    *address = {from.sin_addr.s_addr, ntohs(from.sin_port)};
    return static_cast<int>(length);
}
