/*
 * Enabling throws a rock at once, and each throw schedules the next after a random delay, until
 * disabling cancels it.
 */
#include "avatar/rockThrower.h"

#include "weapons/launch.h"

namespace game {

void rockThrower::onEnable() {
    throwRock();
}

void rockThrower::throwRock() {
    constexpr float above = 10, behind = 2, speed = 30;  // units, units, units/s
    auto& random = engine().random;
    const vec3 place = object().position();
    const vec3 start = place - object().forward() * behind + vec3(random.range(-20, 20), above, random.range(-20, 20));
    // The height of 10 keeps this direction from ever being zero.
    launch(rockPrefab, object(), start, platform::noRotation, platform::normalized(place - start) * speed);
    delay(&rockThrower::throwRock, static_cast<float>(random.range(3, 5)));
}

}  // namespace game
