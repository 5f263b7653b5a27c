/*
 * Prints, passes on and remembers texts; once() holds back repeats before write(), and contains()
 * searches only the lines still remembered.
 */
#include "platform/log.h"

#include <algorithm>
#include <cstdio>

namespace platform {

void Log::write(Level level, std::string_view text) {
    static constexpr const char* names[] = {"", "warning: ", "error: "};
    // The precision in %.*s ends the text, since a string_view needs no closing zero.
    if (level >= printFrom)
        std::fprintf(stderr, "%s%.*s\n", names[static_cast<int>(level)], static_cast<int>(text.size()), text.data());
    if (listener) listener(level, text);
    lines_.emplace_back(text);
    if (lines_.size() > remembered) lines_.pop_front();
}

void Log::once(Level level, std::string_view text) {
    // The level isn't compared: a text said as a warning stays silent as an error.
    if (std::find(saidOnce_.begin(), saidOnce_.end(), text) != saidOnce_.end()) return;
    saidOnce_.emplace_back(text);
    write(level, text);
}

bool Log::contains(std::string_view text) const {
    return std::any_of(lines_.begin(), lines_.end(),
                       [&](const std::string& line) { return line.find(text) != std::string::npos; });
}

}  // namespace platform
