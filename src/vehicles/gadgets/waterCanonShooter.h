#pragma once

#include "vehicles/gadgets/gadget.h"

namespace game {

/// The cannon of a fire engine: turns to and fro, and soaks the street behind.
class waterCanonShooter : public gadget {
public:
    Template waterBallPrefab = nullptr;  ///< scene value

    void onEnable() override;
    void onFrame() override;

private:
    void setRotation();

    float targetRotation_ = 180, newRotation_ = 180;  // degrees: 0 looks back
};

}  // namespace game
