#pragma once

#include "platform/scene/sceneObject.h"

namespace content {

/// A length of fence along z at a place of its parent, in parts that break when a car runs into them and stand again
/// when the parent is laid anew. Splinters fly in the given colour.
void addFence(platform::SceneObject& parent, const platform::vec3& at, float yaw, float length);

}  // namespace content
