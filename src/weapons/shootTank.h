#pragma once

#include "core/game.h"

namespace game {

/// A tank's cannon, on the part that recoils. Its animator fires it after the trigger "shoot".
class shootTank : public Component {
public:
    Template canonBall = nullptr;       ///< scene value
    Ref<SceneObject> shootPosition;     ///< scene value: the muzzle
    Template shootParticles = nullptr;  ///< scene value: fire and smoke at the muzzle
    int damage = 200;                   ///< scene value: of a shell that hits
    bool isEventTank = false;           ///< its shells wreck the police

    void shoot();  ///< by the animation

    void onCreate() override;
};

}  // namespace game
