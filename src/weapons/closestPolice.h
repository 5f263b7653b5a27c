#pragma once

#include "core/game.h"

namespace game {

/// The nearest police vehicle around another within some units, wrecks left out. Whoever is held stays the target until
/// he is out of reach.
SceneObject* closestPolice(const SceneObject& vehicle, float reach, SceneObject* held);

}  // namespace game
