#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>

#include "platform/network/wire/protocol.h"

namespace platform {

/// Keeps a line between its two ends. Each makes a key for this line alone and sends the other the public half of it;
/// from then on all that they say is sealed: nobody on the way can read it, change it, repeat it or leave some of it
/// out.
class Seal {
public:
    enum class End { game, service };

    explicit Seal(End end);

    const Bytes& half() const { return half_; }   ///< to be sent before anything else, as it is
    bool close(std::span<const uint8_t> theirs);  ///< with the other end's half; false when it is none
    bool isClosed() const { return !line_.empty(); }
    const std::string& line() const { return line_; }  ///< both halves: the same at both ends, and on no other line

    Bytes wrap(const Bytes& message, wire::Delivery delivery);
    std::optional<Bytes> unwrap(std::span<const uint8_t> sealed);  ///< none for what the other end didn't say now

private:
    using Key = std::array<uint8_t, 32>;

    const End end_;
    Bytes half_;
    Key secret_{}, mine_{}, theirs_{};  // the first makes the others, which seal what leaves and what comes
    std::string line_;
    uint64_t sent_[2] = {}, next_[2] = {};  // messages of each delivery
};

}  // namespace platform
