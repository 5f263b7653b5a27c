#pragma once

#include "core/game.h"

namespace game {

/// Makes the objects of an online match that belong to the room.
class networkObjectManager : public Component {
public:
    void placeHelicopter(const vec3& positionToPlaceAt, bool isApache);
};

}  // namespace game
