#pragma once

#include "core/game.h"

namespace game {

/// Whoever moves the sun of a scene, and so knows whether it is night.
class Daylight : public Component {
public:
    virtual bool isNight() const = 0;
};

}  // namespace game
