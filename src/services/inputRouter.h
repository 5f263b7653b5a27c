#pragma once

#include <optional>

#include "core/game.h"
#include "services/GlobalControls.h"

namespace game {

class inputReminder;

/// What the input routers of all screens share: their own action map, the watch over the devices, and the switch
/// between touch mode and controller mode, which the reminder carries into the next scene.
class inputRouter : public Component {
public:
    bool connected = false;          ///< there is a keyboard or a gamepad
    bool hasUsedController = false;  ///< controller mode; false: touch mode
    Ref<game::inputReminder> inputReminder;

    /// Nothing is selected, or only something hidden.
    bool hasNoSelection() const;

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;

protected:
    void setControllerMode(bool on);
    /// After fingers or mouse, the first key has to find a button. Enter, or the gamepad's key for it, presses that
    /// too.
    void confirmFound();

    std::optional<GlobalControls> controls;

private:
    Routine watchDevices();
};

}  // namespace game
