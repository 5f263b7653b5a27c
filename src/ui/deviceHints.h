#pragma once

#include "core/game.h"
#include "services/inputRouter.h"

namespace game {

/// Names keys to who plays with the keyboard, buttons to who has a gamepad in his hands, and nothing to who touches the
/// screen.
class deviceHints : public Component {
public:
    Ref<SceneObject> keys, buttons;  ///< scene values

    void onEnable() override { onFrame(); }  // shows both until it has looked
    void onFrame() override {
        const auto* router = find<inputRouter>("controllerManager");
        const bool isNeeded = !router || router->hasUsedController;
        const bool hasPad = engine().input.deviceInHand() != platform::Input::keyboard;
        if (keys) keys->setActive(isNeeded && !hasPad);
        if (buttons) buttons->setActive(isNeeded && hasPad);
    }
};

}  // namespace game
