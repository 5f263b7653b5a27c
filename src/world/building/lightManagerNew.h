#pragma once

#include "core/game.h"

namespace game {

/// The sun: day and night, and the dark light of a storm.
class lightManagerNew : public Component {
public:
    bool night = false;             ///< the lamps are lit, the owl calls
    bool lerpToLightning = false;   ///< the light follows the storm's colours
    float lightningColorFloat = 0;  ///< how far the storm is, 0 its start .. 1

    void setmpLight();                                     ///< online: noon for good
    void switchLightIntensity(int level, bool immidiate);  ///< the level theme's brightness
};

}  // namespace game
