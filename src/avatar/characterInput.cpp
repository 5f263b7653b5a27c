#include "avatar/characterInput.h"

namespace game {

void characterInput::setupInput(float) {
    notBuilt(*this);
}
void characterInput::setRespawnValues() {
    notBuilt(*this);
}
void characterInput::translateStrings() {
    notBuilt(*this);
}
void characterInput::selectCar(SceneObject*) {
    notBuilt(*this);
}
void characterInput::setDoors(SceneObject*) {
    notBuilt(*this);
}
void characterInput::cancelEntering() {
    notBuilt(*this);
}
void characterInput::Test(bool, bool) {
    notBuilt(*this);
}
void characterInput::useJetpack() {
    notBuilt(*this);
}
void characterInput::endJetPackAnim() {
    notBuilt(*this);
}
void characterInput::endJetPack() {
    notBuilt(*this);
}

}  // namespace game
