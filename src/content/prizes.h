#pragma once

namespace platform {
class Engine;
class Scene;
}  // namespace platform

namespace content {

/// The boxes and cards of the prizes: "prizes/box0" to 4 and "prizes/card0" to 4, by rarity.
void addPrizes(platform::Engine& engine);

/// Presents can be brought in this scene.
void addPresents(platform::Scene& scene);

}  // namespace content
