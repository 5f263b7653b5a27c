#pragma once

namespace platform {
class Engine;
class SceneObject;
}  // namespace platform
namespace game {
struct Officer;
}

namespace content {

/// Offers all that is fired, thrown and laid as "weapons/" + name: bullet, alienBullet, cannonBall, bomb, target,
/// rocket, alienRocket, turretRocket, spinningRocket, rock, blackHole, mine, alienMine.
void addWeapons(platform::Engine& engine);

// Make a part of a model a weapon. The muzzle of a gun is the part "muzzle" below it.
void addCannon(platform::SceneObject& gun);  ///< a tank's: recoils and fires after the trigger "shoot"
void addMachineGun(platform::SceneObject& gun, float reach, int damage);  ///< aims and fires by itself, so far
void addDynamite(platform::SceneObject& load);  ///< swells and explodes after the trigger "BoomBusStart"

/// Arms an officer on foot with the gun or the rockets of his kind.
void addOfficerWeapon(platform::SceneObject& officer, const game::Officer& kind);

}  // namespace content
