/*
 * Every 2.5 s, while under way, it throws a ball of water back and picks a new yaw, to which the
 * frames ease the cannon.
 */
#include "vehicles/gadgets/waterCanonShooter.h"

#include <algorithm>

namespace game {

void waterCanonShooter::onEnable() {
    cancelDelayed();
    delay(&waterCanonShooter::setRotation, 0);
}

void waterCanonShooter::setRotation() {
    delay(&waterCanonShooter::setRotation, 2.5f);
    if (!isUnderWay()) return;
    targetRotation_ = static_cast<float>(engine().random.range(-45, 45));
    // This is still the old heading: the turn to the new target begins with the frames.
    const vec3 way = -object().forward();
    throwOut(waterBallPrefab, object().position() + way, way * 20.0f, "waterShoot");
}

void waterCanonShooter::onFrame() {
    newRotation_ = platform::lerp(newRotation_, targetRotation_, std::min(engine().clock.frameTime(), 1.0f));
    object().setLocalRotation(platform::yawRotation(newRotation_));
}

}  // namespace game
