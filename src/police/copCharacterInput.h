#pragma once

#include "people/person.h"

namespace game {

/// An officer on foot: runs, swims, shoots, tackles and arrests. Tagged "policeCharacter".
class copCharacterInput : public person {
public:
    copCharacterInput()
        : person({.standsUpTo = 6, .rdForce = 200, .touchesAfter = 0.1f, .liesFor = 2, .liesAnew = true}) {}

    bool goToSelectedCar = false;  ///< walks to the door of the player's vehicle
    bool isRocketMan = false;      ///< scene value: flies, and nothing knocks him down
    bool mainOfficer = false;      ///< the one who may arrest
    bool hangOut = false;          ///< comes down a helicopter's rope instead of out of a vehicle
    bool neverShoot = false;       ///< does not open fire
    bool isShooting = false;       ///< cleared: a running burst ends

    void makeRagdoll(bool byBox) override;
    void triggerWater() override;
    void climbEnded();  ///< the climbing animation is over
};

}  // namespace game
