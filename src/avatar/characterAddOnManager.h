#pragma once

#include "core/game.h"

namespace game {

/// What power-ups let the player's character wear: a jetpack or boxing gloves.
class characterAddOnManager : public Component {
public:
    float boxingForce = 0;  ///< of a punch
    bool jetpackActivated = false;

    void setupAddOnJetPack(SceneObject* character);
    void setupAddOnBoxing(SceneObject* character);
    void resetAddOn();
    void disableEmission();  ///< the jetpack's flame goes out
    void shoot();            ///< takes off, when loaded
};

}  // namespace game
