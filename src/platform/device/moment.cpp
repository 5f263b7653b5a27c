/*
 * Turns moments into the decimal text of a tick count and back; reading checks the whole text and
 * its range before converting.
 */
#include "platform/device/moment.h"

#include <charconv>
#include <cstdint>

namespace platform {

namespace {

using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
constexpr int64_t ticksBefore1970 = 621'355'968'000'000'000;
constexpr uint64_t localTimeMark = uint64_t{1} << 63;
constexpr uint64_t ticksMask = (uint64_t{1} << 62) - 1;
// Nanoseconds in 64 bits reach about 292 years past 1970, so this bound keeps the duration_cast
// below from overflowing.
constexpr Ticks longestSince1970 = std::chrono::hours(24) * 365 * 200;  // what a Moment can hold

}  // namespace

std::string toStoredText(Moment moment) {
    const int64_t ticks = std::chrono::floor<Ticks>(moment.time_since_epoch()).count() + ticksBefore1970;
    // Bit 63 makes the signed number negative, so the text starts with a minus sign, which
    // from_chars accepts.
    return std::to_string(static_cast<int64_t>(static_cast<uint64_t>(ticks) | localTimeMark));
}

Moment momentFromStoredText(std::string_view text) {
    int64_t number = 0;
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    if (result.ec != std::errc{} || result.ptr != end) return {};
    const Ticks since1970(static_cast<int64_t>(static_cast<uint64_t>(number) & ticksMask) - ticksBefore1970);
    if (since1970 < Ticks::zero() || since1970 > longestSince1970) return {};
    return Moment(std::chrono::duration_cast<Moment::duration>(since1970));
}

}  // namespace platform
