#pragma once

#include "core/game.h"

namespace game {

/// Tunes a traffic car: slow and sluggish as traffic, lively once the player has taken it. Its presence marks a traffic
/// car, whose health is full again each time it comes out.
class setupTrafficCar : public Component {
public:
    bool entersLeft = true;  ///< the player gets in on that side, so its driver gets out on the other

    void setupAsTraffic();
    void setupAsGetawayCar();  ///< the bank robbers' car, fast from the start
    /// The player takes the car: it handles like one of the player's, by its kind, and its driver gets out.
    void setupAsDrivable();

    void onEnable() override { hadExit_ = false; }

private:
    void letDriverRun();

    bool hadExit_ = false;  // its driver has got out
    float ownMass_ = 0;     // kg, as traffic; 0: never was out
};

}  // namespace game
