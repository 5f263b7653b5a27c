#include "avatar/characterInput.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void characterInput::setupInput(float) {}
void characterInput::setupRagdoll() {}
void characterInput::setRespawnValues() {}
void characterInput::translateStrings() {}
void characterInput::selectCar(SceneObject*) {}
void characterInput::setDoors(SceneObject*) {}
void characterInput::cancelEntering() {}
void characterInput::Test(bool, bool) {}
void characterInput::getHitByObject(bool) {}
void characterInput::makeRagdoll(bool) {}
void characterInput::addDrag() {}
void characterInput::getMoving() {}
void characterInput::triggerWater() {}
void characterInput::climbEnded() {}
void characterInput::useJetpack() {}
void characterInput::endJetPackAnim() {}
void characterInput::endJetPack() {}

}  // namespace game
