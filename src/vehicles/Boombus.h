#pragma once

#include "core/game.h"

namespace game {

/// The dynamite of the exploding bus, tagged "boomBus". Its animator blows it up after the trigger "BoomBusStart"; the
/// bus drives on.
class Boombus : public Component {
public:
    Template explosionParticles = nullptr;  ///< scene value

    void explodeBus();    ///< lights the fuse
    void explodePower();  ///< by the animation: the blast
    void keepDriving();   ///< by the animation

    void onCreate() override;
};

}  // namespace game
