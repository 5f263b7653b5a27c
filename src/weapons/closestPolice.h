#pragma once

#include "core/game.h"

namespace game {

/// The nearest police vehicle around another within some units, wreck or not.
SceneObject* closestPolice(const SceneObject& vehicle, float reach);

}  // namespace game
