#pragma once

#include "weapons/homingRocket.h"

namespace game {

/// The rocket of attack helicopters, rocket men and UFOs, the player's own helicopter too.
class apacheRocket : public homingRocket {
public:
    bool byCop = false;          ///< the police fired it: it misses cars by a little
    bool isAlienRocket = false;  ///< scene value

    void onStart() override;

private:
    void strike(SceneObject& struck) override;
    void explodeRocket() override;
};

}  // namespace game
