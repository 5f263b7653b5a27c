#pragma once

#include "core/game.h"
#include "platform/network/wire/allowance.h"

namespace game {

/// What another game may move beyond its own legs or wheels: a blast throws somebody, a car drags him along, news get
/// lost. Whoever claims more is believed once he can have got there.
class leaps {
public:
    /// Whether it can be there, which should be near `expected`: so many units off are no leap.
    bool allow(const Scene& scene, const vec3& expected, const vec3& there, double free);

private:
    platform::Allowance left_{80, 3};  // units
};

}  // namespace game
