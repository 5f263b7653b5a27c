#pragma once

#include "platform/render/model.h"

namespace platform {
class Engine;
class SceneObject;
}  // namespace platform

namespace content {

/// The boats that one can take, as "boats/0" to "boats/3"; the last is the one that lies at the edge of harbours.
void addBoats(platform::Engine& engine);

/// What carries and pushes a boat of this extent whose model hangs below it, and what other boats bump into, with its
/// wake and the sound of its engines.
void addHull(platform::SceneObject& root, const platform::Bounds& space);

}  // namespace content
