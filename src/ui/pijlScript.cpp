#include "ui/pijlScript.h"

namespace game {

void pijlScript::setTaxiPos(const vec3&, SceneObject&, int) {
    notBuilt(*this);
}
void pijlScript::stopTaxi() {
    notBuilt(*this);
}

}  // namespace game
