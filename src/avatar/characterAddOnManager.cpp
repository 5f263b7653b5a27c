#include "avatar/characterAddOnManager.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void characterAddOnManager::setupAddOnJetPack(SceneObject*) {}
void characterAddOnManager::setupAddOnBoxing(SceneObject*) {}
void characterAddOnManager::resetAddOn() {}
void characterAddOnManager::disableEmission() {}
void characterAddOnManager::shoot() {}

}  // namespace game
