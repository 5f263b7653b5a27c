#include "vehicles/setupPerson.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void setupPerson::setupCharacter() {}
void setupPerson::resetPelvisChildren() {}
void setupPerson::setCopSpeed(bool) {}
void setupPerson::setWantedTexture(bool) {}

}  // namespace game
