#pragma once

#include <functional>

#include "core/game.h"

namespace game {

/// Fires a new shot, which looks along its +z. It passes through whoever fired it; `setUp` sets its fields before it
/// does anything. None where there is no such shot.
SceneObject* launch(Template shot, SceneObject& carrier, const vec3& position, const quat& rotation,
                    const vec3& velocity, const std::function<void(SceneObject&)>& setUp = {});

/// How fast it moves, as if along its nose: what its rockets start with.
vec3 speedAlongNose(const SceneObject& carrier);

}  // namespace game
