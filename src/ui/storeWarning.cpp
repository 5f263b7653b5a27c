#include "ui/storeWarning.h"

#include "ui/gameGUI.h"

namespace game {

void storeWarning::onFrame() {
    const auto* gui = find<gameGUI>("mainGui");
    const bool isInTheWay = gui && gui->gamePhase == "playing";
    for (SceneObject* child : object().children()) child->setActive(engine().store.losesProgress() && !isInTheWay);
}

}  // namespace game
