#include "weapons/carWeaponManager.h"

namespace game {

void carWeaponManager::setupWeaponOnVehicle(SceneObject*) {
    notBuilt(*this);
}
void carWeaponManager::disableWeapon() {
    notBuilt(*this);
}
void carWeaponManager::shoot() {
    notBuilt(*this);
}

}  // namespace game
