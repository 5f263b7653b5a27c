#include "avatar/carWeaponManager.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void carWeaponManager::setupWeaponOnVehicle(SceneObject*) {}
void carWeaponManager::disableWeapon() {}
void carWeaponManager::shoot() {}

}  // namespace game
