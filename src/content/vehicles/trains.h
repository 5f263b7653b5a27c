#pragma once

namespace platform {
class Engine;
class SceneObject;
}  // namespace platform

namespace content {

/// Engines, carriages and freight, as "trains/...".
void addTrains(platform::Engine& engine);
/// Gives the traffic its railways.
void addRailways(platform::SceneObject& traffic);

}  // namespace content
