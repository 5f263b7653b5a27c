/*
 * Runs a cycle steered by currentTarget: the bench falls at constant speed, waits out waitTime at
 * the bottom, then rises. Each enabling begins with a fall.
 */
#include "world/building/towerBench.h"

namespace game {

void towerBench::onEnable() {
    currentTarget = lowTarget;
}

void towerBench::onFrame() {
    constexpr float reach = 0.2f;
    if (!bench || !lowTarget || !highTarget) return;
    const float time = engine().clock.frameTime(), top = highTarget->position().y;
    vec3 place = bench->position();
    if (currentTarget == highTarget) {
        if (waitCounter <= waitTime) {
            waitCounter += time;
            return;
        }
        // Covers a share of the remaining height, so it slows near the top; the margin of 0.2 ends
        // the climb.
        place.y = platform::lerp(place.y, top, time);
        if (place.y > top - reach) currentTarget = lowTarget;
    } else {
        place.y -= time * downSpeed;
        if (place.y < lowTarget->position().y + reach) {
            currentTarget = highTarget;
            waitCounter = 0;
        }
    }
    bench->setPosition(place);
}

}  // namespace game
