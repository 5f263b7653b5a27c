#pragma once

#include "people/swimmer.h"

namespace game {

/// An officer on foot: runs, swims, shoots, tackles and arrests. Tagged "policeCharacter".
class copCharacterInput : public swimmer {
public:
    copCharacterInput()
        : swimmer({.standsUpTo = 6, .rdForce = 200, .touchesAfter = 0.1f, .liesFor = 2, .liesAnew = true}, 15) {
        offer("correctPosition", &copCharacterInput::correctPosition);
    }

    bool goToSelectedCar = false;  ///< walks to the door of the player's vehicle
    bool isRocketMan = false;      ///< scene value: flies, and nothing knocks him down
    bool mainOfficer = false;      ///< the one who may arrest
    bool hangOut = false;          ///< comes down a helicopter's rope instead of out of a vehicle
    bool neverShoot = false;       ///< does not open fire
    bool isShooting = false;       ///< cleared: a running burst ends

    void makeRagdoll(bool byBox) override;
    void correctPosition();  ///< has stepped out of his vehicle: stands on his own from here on
};

}  // namespace game
