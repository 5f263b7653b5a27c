#pragma once

#include "core/game.h"

namespace game {

/// How long ago the moment was that is stored under a key. One that is missing, unreadable or still to come, because
/// the clock was set back, becomes now: a wrong clock may cost a day, never years.
platform::Moment::duration timeSince(Engine& engine, std::string_view key);

/// Stores this moment.
void beginTime(Engine& engine, std::string_view key);

}  // namespace game
