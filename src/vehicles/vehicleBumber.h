#pragma once

#include <string>

#include "core/game.h"

namespace game {

/// What a vehicle does when it bumps into something: keeps its wheels down, sounds, knocks people over.
class vehicleBumber : public Component {
public:
    std::string vehicleType;  ///< "casual", "suv", "sport", "vanOrTruck", "bus", "taxi"...: its handling and its song
    bool isTraffic = false;   ///< a traffic car, which also gets up from its side
};

}  // namespace game
