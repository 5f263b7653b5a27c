#pragma once

#include "core/game.h"

namespace game {

/// How long ago the moment was that is stored under a key. One that is missing, unreadable or still to come, because
/// the clock was set back, becomes now: a wrong clock may cost a day, never years.
platform::Moment::duration timeSince(Engine& engine, std::string_view key);

/// Stores this moment.
void beginTime(Engine& engine, std::string_view key);

/// As a clock shows minutes with their hours, or seconds with their minutes: "1#05", which the typeface shows as 1:05.
std::string clockText(int minutesOrSeconds);

}  // namespace game
