#pragma once

#include "core/game.h"

namespace game {

/// Hangs a model under a vehicle: its wheels go to the physics and to the water, its size to the vehicle's own
/// collider.
void fitModel(SceneObject& vehicle, SceneObject& model);

}  // namespace game
