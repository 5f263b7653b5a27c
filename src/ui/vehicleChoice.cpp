#include "ui/vehicleChoice.h"

#include "managers/gameManager.h"
#include "services/translate.h"

namespace game {

void vehicleChoice::enteringVehicle() {
    notBuilt(*this);
}
void vehicleChoice::swapVehicle() {
    notBuilt(*this);
}
void vehicleChoice::cancelEnter() {
    notBuilt(*this);
}
/// So far nobody gets out of a car, and only one that sinks asks for it: there the run ends.
void vehicleChoice::exitVehicle() {
    if (auto* run = find<gameManager>("gameManager")) run->gameOver(translatedNow(engine(), 71, "soaked"));
}
void vehicleChoice::running() {
    notBuilt(*this);
}
void vehicleChoice::hideLine() {
    notBuilt(*this);
}
void vehicleChoice::showExitCarBtn() {
    notBuilt(*this);
}
void vehicleChoice::dontShowExitCarBtn() {
    notBuilt(*this);
}

}  // namespace game
