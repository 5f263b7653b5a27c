#pragma once

#include "core/game.h"
#include "platform/render/model.h"

namespace game {

/// The box around all that shows of a model, seen from its object. Parts on the layer `ignore` don't count.
platform::Bounds extentOf(const SceneObject& model);

}  // namespace game
