#pragma once

#include <chrono>
#include <string>
#include <string_view>

namespace platform {

/// A point in real time.
using Moment = std::chrono::system_clock::time_point;

/// The form in which moments are stored: the decimal text of a 64-bit number, bit 63 set for local time, bits 0-61
/// the ticks of 100 ns in UTC since the year 1.
std::string toStoredText(Moment moment);

/// An unreadable text gives the beginning of the year 1970.
Moment momentFromStoredText(std::string_view text);

}  // namespace platform
