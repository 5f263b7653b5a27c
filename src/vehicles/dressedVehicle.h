#pragma once

#include <memory>
#include <vector>

#include "core/ownedEntries.h"

namespace platform {
struct Material;
}  // namespace platform

/// How vehicles of the collection look: wherever one shows, it is built and changed here, so that what the player chose
/// is what he drives.
namespace game {

/// What one vehicle is and wears.
struct VehicleDress {
    int rarity = 0, number = 0;
    int level = 0;  ///< of its upgrades, 0 to 3
    int paint = 0;  ///< index in `Paints`; one that doesn't exist is the first
};
/// What the player has made of that vehicle.
VehicleDress storedVehicle(const platform::Store& store, const CollectionPick& pick);

/// Puts a vehicle's model into the scene: as it is drawn, without upgrades, in its own colours.
SceneObject* makeVehicle(Scene& scene, int rarity, int number);
/// The same, dressed.
SceneObject* makeVehicle(Scene& scene, const VehicleDress& dress);
/// Dresses a model that is there already.
void dressVehicle(SceneObject& model, const VehicleDress& dress);

/// Shows the parts of one upgrade level and hides those of all others. False when the model has none of that level.
bool showUpgradeParts(SceneObject& model, int level, int layer);

/// The colours of a vehicle's painted parts.
struct Paintwork {
    vec4 light{1}, dark{1};
};
Paintwork paintwork(const Engine& engine, int paint);
void paintModel(SceneObject& model, const Paintwork& paint);

/// Mystery vehicles have a police look for all their parts, not only for the painted ones. In `engine().tables`, by
/// `vehicleValues::mysteryID`.
struct MysteryLook {
    std::shared_ptr<platform::Material> own, police;
};
struct MysteryLooks : std::vector<MysteryLook> {};
void setMysteryCopTexture(SceneObject& model, bool isCop);  ///< does nothing to other vehicles

/// Sets the light bar of police cars on the model's roof, or takes it off.
void showPoliceLights(SceneObject& model, Template lights, bool on);

}  // namespace game
