#pragma once

#include <string>

#include "core/game.h"

namespace game {

/// A place in a contest, counted from 1: "3rd". Other languages do without an ending.
std::string placeName(const Engine& engine, int place);

}  // namespace game
