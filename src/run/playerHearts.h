#pragma once

#include "core/layoutFields.h"

namespace game {

/// The player's health on foot, a row of hearts, beside the `gameManager`.
class playerHearts : public Component, public LayoutFields {
public:
    int currentHealth = 5;  ///< hearts left, 10 at most

    /// Takes a heart, at most one every 2 s unless forced. None is lost in a vehicle.
    void removeHearth(bool forceRemove);
    void addHearth();
    void setHealthLevel(int level);  ///< shows that many hearts
    void resetCharHealth();          ///< fills them up to the character's maximum
    void showFor(bool onFoot);       ///< fades them in on foot, and out in a vehicle
    void loseAll();                  ///< the end on foot

private:
    Routine ouchVignette();
    void showLoss();
    Routine blink();
    Routine fadeHearths(float target);

    LayoutField hearths{this, "hearths"};          // the hearts, as children in their order
    LayoutField lostHearths{this, "lostHearths"};  // below them, the places of those that he has lost

    int mostHearths_ = 0;          // that he has had since he was whole
    double lastHearthTime_ = -10;  // s of game time of the last loss
    bool blinks_ = false;          // his character does
    platform::RoutineId hearthFade_ = 0;
};

}  // namespace game
