/*
 * Measures time from stored moments and formats clock texts.
 */
#include "core/timeSince.h"

namespace game {

platform::Moment::duration timeSince(Engine& engine, std::string_view key) {
    const platform::Moment now = engine.device.now();
    const platform::Moment begin = platform::momentFromStoredText(engine.store.getText(key));
    // A default moment counts as nothing stored, and a later one than now is refused, so the
    // result isn't negative.
    if (begin <= now && begin != platform::Moment()) return now - begin;
    beginTime(engine, key);
    return {};
}

void beginTime(Engine& engine, std::string_view key) {
    engine.store.set(key, platform::toStoredText(engine.device.now()));
}

// 65 gives "1#05", 600 gives "10#00".
std::string clockText(int minutesOrSeconds) {
    const int rest = minutesOrSeconds % 60;
    return std::to_string(minutesOrSeconds / 60) + (rest < 10 ? "#0" : "#") + std::to_string(rest);
}

}  // namespace game
