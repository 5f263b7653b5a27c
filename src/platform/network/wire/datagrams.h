#pragma once

#include <netinet/in.h>
#include <sys/socket.h>

#include <array>
#include <cstddef>
#include <cstdint>
#include <span>

namespace platform {

/// The datagrams of one socket, many in each call of the system. Thousands of players send and hear a hundred thousand
/// a second, and a call for each would cost more than all that is done with them.
class Datagrams {
public:
    explicit Datagrams(int socket) : socket_(socket) {}

    /// While one lives, what the network library sends and takes on this thread goes through these datagrams.
    class Use {
    public:
        explicit Use(Datagrams& datagrams);
        ~Use();  ///< all that was sent is on its way
        Use(const Use&) = delete;
        Use& operator=(const Use&) = delete;

    private:
        Datagrams* const before_;
    };

    /// More may have come than the library has taken.
    bool hasMore() const { return taken_ < come_.count || come_.count == Batch::most; }

    // --- for the library; both give the datagram's length
    size_t send(const sockaddr_in& to, std::span<const iovec> parts);
    size_t take(sockaddr_in& from, const iovec& place);  ///< 0: none is left

private:
    struct Batch {
        static constexpr size_t most = 64;       // datagrams
        static constexpr size_t longest = 4096;  // bytes; the library makes and takes none that are longer
        size_t count = 0;
        std::array<mmsghdr, most> headers{};
        std::array<sockaddr_in, most> addresses;
        std::array<iovec, most> blocks;
        std::array<std::array<uint8_t, longest>, most> bytes;
        Batch();
    };

    void flush();

    const int socket_;
    Batch come_, leave_;
    size_t taken_ = 0;  // of those that have come
};

}  // namespace platform
