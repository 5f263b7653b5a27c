#pragma once

#include "people/person.h"

namespace game {

/// A pedestrian: walks the sidewalks, dodges, flees, and may want a taxi.
class peasantInput : public person {
public:
    peasantInput() : person({.standsUpTo = 8}) {}

    bool jumpAway = false;       ///< is jumping out of a vehicle's way
    bool isTaxiPeasant = false;  ///< waits for a taxi

    void aboutToGetHit(const vec3& fromPosition, float vehicleSpeed, int steerDirection) override;
    void triggerWater() override;
};

}  // namespace game
