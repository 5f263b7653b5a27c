#pragma once

#include "platform/render/modelBuilder.h"

namespace platform {
class Engine;
class Scene;
class SceneObject;
}  // namespace platform

namespace game {
class presentBox;
}

namespace content {

/// The boxes and cards of the prizes: "prizes/box0" to 4 and "prizes/card0" to 4, by rarity.
void addPrizes(platform::Engine& engine);

/// Presents can be brought in this scene.
void addPresents(platform::Scene& scene);

/// The shape that tells a rarity without its colour, as a seal that looks to both sides of z.
void addSeal(platform::ModelBuilder& m, int rarity, const platform::vec3& middle, float size, float depth);

/// Paper in all colours, which flies off when its parts are played. `scale`: of the scraps and their ways.
void addConfetti(platform::SceneObject& object, float scale = 1);

/// Makes the object a present, which is still away.
game::presentBox& addPresentBox(platform::SceneObject& object);

}  // namespace content
