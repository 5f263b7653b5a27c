#pragma once

namespace platform {
class SceneObject;
}

namespace content {

/// A lorry of the streets with a ramp on its back: whoever drives into it from behind flies over it.
void buildRampLorry(platform::SceneObject& root);

}  // namespace content
