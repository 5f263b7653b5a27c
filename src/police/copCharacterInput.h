#pragma once

#include "people/person.h"

namespace game {

/// An officer on foot: runs, swims, shoots, tackles and arrests. Tagged "policeCharacter".
class copCharacterInput : public person {
public:
    copCharacterInput() : person(6) {}

    bool goToSelectedCar = false;  ///< walks to the door of the player's vehicle
    bool mainOfficer = false;      ///< the one who may arrest
    bool hangOut = false;          ///< comes down a helicopter's rope instead of out of a vehicle
    bool neverShoot = false;       ///< does not open fire
    bool isShooting = false;       ///< cleared: a running burst ends

    void makeRagdoll(bool byBox) override;
    void triggerWater() override;
    void climbEnded();  ///< the climbing animation is over
};

}  // namespace game
