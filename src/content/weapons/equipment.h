#pragma once

namespace platform {
class Engine;
class Scene;
class SceneObject;
}  // namespace platform

namespace content {

/// What power-ups put on the player and his vehicle: turret, bull bar, jetpack, boxing gloves.
void addEquipment(platform::Scene& scene);

/// What some vehicles carry: by the part's tag, "shovel", "waterCanon", "oilDrip", "rocketLauncher", "presents" or
/// "bottles".
void addGadget(platform::SceneObject& part);

/// Offers what these throw: presents, bottles, water, oil and the turret's rockets.
void addThrownThings(platform::Engine& engine);

}  // namespace content
