#pragma once

#include "core/game.h"

namespace game {

/// Selects the button of a pop-up while it shows, for players with a controller.
class popupSetInput : public Component {
public:
    Ref<SceneObject> objectToSelect;

    void forceSelect();

    void onEnable() override { forceSelect(); }
    void onDisable() override;

private:
    bool controllerMode() const;
};

}  // namespace game
