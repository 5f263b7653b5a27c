/*
 * Each method hands its component to notBuilt and does nothing else; the target query then answers
 * null.
 */
#include "weapons/heliShootTargetter.h"

namespace game {

void heliShootTargetter::shoot() {
    notBuilt(*this);
}
void heliShootTargetter::zeroAmmo() {
    notBuilt(*this);
}
SceneObject* heliShootTargetter::targetNetworkObject() {
    notBuilt(*this);
    return nullptr;
}
void heliShootTargetter::shootOverNetwork(SceneObject*) {
    notBuilt(*this);
}

}  // namespace game
