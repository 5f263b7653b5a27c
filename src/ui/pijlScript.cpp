#include "ui/pijlScript.h"

// Not written yet: these operations do nothing so far.

namespace game {

void pijlScript::setTaxiPos(const vec3&, SceneObject&, int) {}
void pijlScript::stopTaxi() {}

}  // namespace game
