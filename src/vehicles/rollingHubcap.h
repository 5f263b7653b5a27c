#pragma once

#include "core/game.h"

namespace game {

/// A hubcap that has come off: it hops, rolls away in an ever tighter bow, tips over and stays there for a while.
class rollingHubcap : public Component {
public:
    float heading = 0;  ///< degrees; where it rolls at first

    void onFrame() override;

private:
    void turnAtWalls(const vec3& way);

    float age_ = 0;     // s
    float rolled_ = 0;  // units
    float side_ = 0;    // -1 or 1: to which side it bends
    float ground_ = 0;  // height
};

}  // namespace game
