#pragma once

#include "core/game.h"

namespace game {

/// The light bar of a police vehicle with its siren.
class policeLightsScript : public Component {
public:
    bool lightsOFF = false;      ///< dark and silent
    bool lightsEnabled = false;  ///< flashing

    void fadeSound();  ///< fades the siren out
};

}  // namespace game
