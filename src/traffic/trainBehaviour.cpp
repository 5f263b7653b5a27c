/*
 * Drives a train by one number, its distance along the railway. Each frame takes a speed from the
 * distance left, advances that number and derives the pose from it. At a stop a routine waits and
 * flips the direction, so that the distance left is then measured to the other end.
 */
#include "traffic/trainBehaviour.h"

namespace game {

void trainBehaviour::onEnable() {
    switchingDirection = false;  // its last stop may have been cut short
}

void trainBehaviour::depart(float along) {
    along_ = along;
    trainSpeed = maxSpeed;
    stand();
}

/// The leading engine stops two cells before the end.
float trainBehaviour::remaining() const {
    const float first = static_cast<float>(direction == 0 ? begin.j : begin.i) + 2;
    // The object is the rear engine, with the leading one trainLength + 1 cells ahead. With the
    // end at cell 50 and 4 carriages it halts at 43, the front at 48.
    const float last = static_cast<float>((direction == 0 ? end.j : end.i) - trainLength - 3);
    return moveDir > 0 ? last * cellSize - along_ : along_ - first * cellSize;
}

void trainBehaviour::onFrame() {
    constexpr float arrived = 0.1f, braking = 100, pulling = 10;  // units, units, s
    const float time = engine().clock.frameTime(), left = remaining();
    if (left < arrived) {
        trainSpeed = 0;
        // The flag keeps later frames at the stop from starting a second routine, which would flip
        // the direction back.
        if (!switchingDirection) run(switchDirection());
    } else if (left < braking) {
        trainSpeed = left * maxSpeed / braking;
    } else {
        trainSpeed = platform::lerp(trainSpeed, maxSpeed, time / pulling);
    }
    along_ += velocity() * time;
    stand();
}

Routine trainBehaviour::switchDirection() {
    switchingDirection = true;
    co_await seconds(5);
    moveDir = -moveDir;
    switchingDirection = false;
}

void trainBehaviour::stand() {
    constexpr float track = 1.0625f;  // units from the middle of the railway
    const float across = static_cast<float>(cellSize * (direction == 0 ? begin.i : begin.j)) + track * side;
    const vec3 place = direction == 0 ? vec3(across, 0, along_) : vec3(along_, 0, across);
    object().setPose(place, platform::yawRotation(direction == 0 ? 0.0f : 90.0f));
}

}  // namespace game
