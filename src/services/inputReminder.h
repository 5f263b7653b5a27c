#pragma once

#include <optional>

#include "core/game.h"
#include "services/GlobalControls.h"

namespace game {

/// Remembers across scenes whether the player uses touches or a controller (tag "inputReminder"), so that each scene
/// starts in the right mode.
class inputReminder : public Component {
public:
    bool lsaInput = false;                  ///< keyboard or gamepad was used last
    bool pointsWithMouse = true;            ///< until a finger touches the screen
    bool hasUsedNonPrimitiveInput = false;  ///< a gas action arrived; ends the plain click of the selected button

    void gas() { hasUsedNonPrimitiveInput = true; }

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;

private:
    std::optional<GlobalControls> controls_;
};

}  // namespace game
