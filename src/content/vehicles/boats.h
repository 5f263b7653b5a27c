#pragma once

#include "platform/math.h"

namespace platform {
class Engine;
class SceneObject;
}  // namespace platform

namespace content {

/// The boats that one can take, as "boats/0" to "boats/3"; the last is the one that lies at the edge of harbours.
void addBoats(platform::Engine& engine);

/// What carries and pushes a boat whose model hangs below it, with its wake and the sound of its engines.
void addHull(platform::SceneObject& root, const platform::vec3& size);

}  // namespace content
