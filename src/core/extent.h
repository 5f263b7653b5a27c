#pragma once

#include "core/game.h"
#include "platform/render/model.h"

namespace game {

/// The box around all that shows of a model, seen from its object. Parts on the layer `ignore` don't count.
platform::Bounds extentOf(const SceneObject& model);
/// How far a model reaches from its place in a direction of the world, in units.
float reachOf(const SceneObject& model, const vec3& way);

}  // namespace game
