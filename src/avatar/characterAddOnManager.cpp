#include "avatar/characterAddOnManager.h"

namespace game {

void characterAddOnManager::setupAddOnJetPack(SceneObject*) {
    notBuilt(*this);
}
void characterAddOnManager::setupAddOnBoxing(SceneObject*) {
    notBuilt(*this);
}
void characterAddOnManager::resetAddOn() {
    notBuilt(*this);
}
void characterAddOnManager::disableEmission() {
    notBuilt(*this);
}
void characterAddOnManager::shoot() {
    notBuilt(*this);
}

}  // namespace game
