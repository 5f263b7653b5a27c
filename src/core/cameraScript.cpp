#include "core/cameraScript.h"

// Not written yet: these operations do nothing so far.

namespace game {

void cameraScript::setPosition(SceneObject&) {}
void cameraScript::changeCamToCar(SceneObject&) {}
void cameraScript::changeCamToPlayer() {}
void cameraScript::addVehPP(int, int) {}
void cameraScript::changeTime() {}
void cameraScript::shakeCam(int) {}

}  // namespace game
