#pragma once

#include "weapons/shot.h"

namespace game {

/// A firework of a rocket: propels itself, tumbles, and flies wherever that leads. It flies along its -z.
class legRocket : public shot {
public:
    float rocketForce = 25;    ///< scene value: thrust for each kg
    float rocketRotation = 4;  ///< how fast it tumbles, and which way

    legRocket() { damage = 100; }
    void onStart() override;
    void onPhysicsStep() override;
    void onContact(const Contact& contact) override;

private:
    void explodeAlone() { burst(blasts::spinningRocket); }
};

}  // namespace game
