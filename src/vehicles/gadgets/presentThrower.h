#pragma once

#include <vector>

#include "vehicles/gadgets/gadget.h"

namespace game {

/// Throws presents, or bottles, out of a vehicle. They explode.
class presentThrower : public gadget {
public:
    bool canThowPresent = true;  ///< off until the clown's event begins

    // --- scene values
    Template presentPrefab = nullptr;
    std::vector<vec4> presentColors;                  ///< one of them for each
    float upSpeed = 7, backSpeed = 7, sideSpeed = 4;  ///< units/s
    bool oilTruck = false;                            ///< throws less often

    void onEnable() override;

private:
    void throwPresent();
};

}  // namespace game
