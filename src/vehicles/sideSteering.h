#pragma once

#include "vehicles/carController.h"

namespace game {

/// How one steers a special vehicle. Each finger turns it towards its half of the screen, one after the other; two also
/// brake or reverse it, and so do the keys. Its wheels and tyres stay as they were built.
class sideSteering : public carController {
public:
    void steerAlternative(float inputAmount, bool isBraking) override;

protected:
    Cornering cornering(float side, bool byKeys) const override;
    void steerByTouch() override;
    void hold();  ///< nobody drives it: braked, whatever way it rolls

private:
    void turnTo(float side, bool byKeys);
};

}  // namespace game
