#pragma once

namespace platform {
class Engine;
class Scene;
}  // namespace platform

namespace content {

/// Offers the crate of a care package, and every power-up as it lies in the street.
void addPickups(platform::Engine& engine);

/// The helicopter that brings them, and what leads the player to it.
void addCarePackages(platform::Scene& scene);

}  // namespace content
