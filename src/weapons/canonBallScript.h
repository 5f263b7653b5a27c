#pragma once

#include "weapons/shot.h"

namespace game {

/// A tank's shell, or a bomb that falls from a plane.
class canonBallScript : public shot {
public:
    bool byTank = false;  ///< of the army event's tank: wrecks the police around it

    canonBallScript() {
        damage = 200;
        offer("triggerWater", &canonBallScript::blowUp);
    }
    void onContact(const Contact& contact) override;

private:
    void blowUp();
};

}  // namespace game
