#pragma once

#include "core/layoutFields.h"

namespace game {

class gameGUI;

/// The pause, beside the `gameGUI`: time stands still until the player returns or gives up.
class worldMapScreen : public Component, public LayoutFields {
public:
    void toggle();      ///< opens or closes
    void toggleExit();  ///< asks whether to give up, or no longer

    void onApplicationPause(bool paused) override;

private:
    LayoutField pausePanel{this, "pausePanel"};
    LayoutField exitPanel{this, "exitPanel"};  // asks whether to give up
    LayoutField cancelExitBtn{this, "cancelExitBtn"};
    LayoutField pauseReturn{this, "pauseReturn"};
    LayoutField clearPauseBtn{this, "clearPauseBtn"};
};

}  // namespace game
