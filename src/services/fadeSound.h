#pragma once

#include "core/game.h"

namespace game {

/// All sound fades within 0.6 s; the next run brings it back. For a component to run.
Routine fadeSound(Engine& engine);

}  // namespace game
