/*
 * Passes both message calls on to notBuilt; the text is dropped.
 */
#include "managers/gameGUI.h"

namespace game {

void gameGUI::showMessage(std::string) {
    notBuilt(*this);
}
void gameGUI::hideMessage() {
    notBuilt(*this);
}

}  // namespace game
