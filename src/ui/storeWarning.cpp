/*
 * Shows at most one of two notices, and none during play; that of a store that loses progress now
 * goes first.
 */
#include "ui/storeWarning.h"

#include "ui/gameGUI.h"

namespace game {

void storeWarning::onFrame() {
    const auto* gui = find<gameGUI>("mainGui");
    const bool isInTheWay = gui && gui->gamePhase == Phase::playing;
    const platform::Store& store = engine().store;
    notSaved.show(!isInTheWay && store.losesProgress());
    begunAnew.show(!isInTheWay && store.hasLostProgress() && !store.losesProgress());
}

}  // namespace game
