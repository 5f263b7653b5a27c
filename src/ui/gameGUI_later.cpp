#include "managers/gameGUI.h"

namespace game {

void gameGUI::spawnInCopCar() {
    notBuilt(*this);
}
void gameGUI::boostCopCar() {
    notBuilt(*this);
}
bool gameGUI::isNearWantedPickup() const {
    notBuilt(*this);
    return false;
}
void gameGUI::showMessage(std::string) {
    notBuilt(*this);
}
void gameGUI::hideMessage() {
    notBuilt(*this);
}

}  // namespace game
