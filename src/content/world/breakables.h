#pragma once

#include "platform/scene/sceneObject.h"

namespace content {

/// A length of fence along z at a place of its parent, in parts that break when a car runs into them and stand again
/// when the parent is laid anew.
void addFence(platform::SceneObject& parent, const platform::vec3& at, float yaw, float length);

/// Makes an object break when a car runs into it. Its parent sets it up again with `resetFence`.
void makeBreakable(platform::SceneObject& object, const platform::vec3& size, const platform::vec4& splinterColour);

}  // namespace content
