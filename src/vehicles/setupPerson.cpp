/*
 * Each method here only hands the component to notBuilt and changes none of its fields itself.
 */
#include "vehicles/setupPerson.h"

namespace game {

void setupPerson::setupCharacter() {
    notBuilt(*this);
}
void setupPerson::resetPelvisChildren() {
    notBuilt(*this);
}
void setupPerson::setCopSpeed(bool) {
    notBuilt(*this);
}
void setupPerson::setWantedTexture(bool) {
    notBuilt(*this);
}

}  // namespace game
