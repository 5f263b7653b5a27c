#include "avatar/heliShootTargetter.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void heliShootTargetter::shoot() {}
void heliShootTargetter::zeroAmmo() {}
SceneObject* heliShootTargetter::targetNetworkObject() {
    return nullptr;
}
void heliShootTargetter::shootOverNetwork(SceneObject*) {}

}  // namespace game
