#pragma once

namespace platform {
class SceneObject;
}

namespace content {

/// A lorry full of petrol. Its blast is the largest, and whoever dares to drive it for long enough is paid.
void buildFuelTanker(platform::SceneObject& root);

}  // namespace content
