/*
 * Steers and drives a boat in the physics step, through the hull. Each step first updates the
 * wake, then the water levels, then lifts the hull, and with somebody aboard ends in sail(), which
 * reads fingers or keys, aims the four points and pushes. The levels that steer() sets are
 * therefore eased in by the following step. Key handlers merely store their input until sail()
 * reads it.
 */
#include "vehicles/boatInput.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "vehicles/boatHull.h"
#include "world/Grid.h"

namespace game {

namespace {
constexpr float astern = -0.1f;  // of the thrust
}

void boatInput::onStart() {
    hull_ = get<boatHull>();
    body_ = get<platform::RigidBody>();
    grid_ = find<Grid>("gridManager");
}

void boatInput::enter() {
    vehicleController::enter();
    direction = 1;
    if (const Run* run = manager()) isPirate = run->isPirate;
}

void boatInput::leave() {
    vehicleController::leave();
    isPirate = false;
}

// Clears the steering, so steerAlternative() has to come after it for a turn to last.
void boatInput::usePedals(bool, bool brake) {
    isBraking = brake;
    steerAmount = 0;
}

void boatInput::steerAlternative(float inputAmount, bool brake) {
    steerAmount = inputAmount;
    isBraking = brake;
}

void boatInput::onPhysicsStep() {
    constexpr float spring = 40 * 4000;  // kg/s²
    if (!hull_ || !body_) return;
    hull_->showWake(20, 1);
    if (isFarFromPlayer()) return object().setActive(false);
    if (characterInCar) {
        hull_->ease(platform::Clock::physicsStep);
    } else {
        // An empty boat gets its resting levels without easing, so no lean from the last turn
        // remains.
        hull_->waterLevel.fill(boatHull::level);
        hull_->settle();
    }
    hull_->lift(spring);
    if (characterInCar) sail();
}

bool boatInput::isFarFromPlayer() const {
    constexpr float forgotten = 80;  // units
    // Without a player nothing counts as far, and the boat stays active.
    const SceneObject* player = manager() ? manager()->controlled() : nullptr;
    return player && glm::distance(player->position(), object().position()) > forgotten;
}

void boatInput::sail() {
    constexpr float passes = 4;  // each of the four points lets the engines push once
    const bool isNearShore = grid_ && grid_->determineRegionBoat() == 2;
    side_ = usesKeys() ? readKeys() : readTouches();
    steer(side_, isNearShore);

    body_->drag = 1;
    // In open water turning is damped more at speed: 3 up to 15 units/s, 4 at 20.
    body_->angularDrag = isNearShore ? 5 : std::max(glm::length(body_->velocity()) / 5, 3.0f);
    // A tenth of the slow shore speed would hardly move it, so astern gets the full thrust here: 4
    // * 1000 * 5 * -1 = -20000 for each point.
    if (isNearShore && direction < 0) direction = -1;
    const float thrust = passes * speedFactor * determineSpeed(isNearShore) * direction;
    hull_->push(boatHull::sternLeft, thrust);
    hull_->push(boatHull::sternRight, thrust);
    if (!isNearShore) return;
    hull_->push(boatHull::bowLeft, thrust);
    hull_->push(boatHull::bowRight, thrust);
}

/// Where to steer: -1 left, 0 straight on, 1 right. A finger in the very middle leaves the rudder where it is.
float boatInput::readTouches() {
    // No finger sails straight ahead, one steers, two or more go astern with the rudder straight.
    const auto touches = engine().interface.freeFingers();
    direction = touches.size() < 2 ? 1 : astern;
    if (touches.size() != 1) return 0;
    const float aside = touches[0].position.x - static_cast<float>(engine().device.screenWidth() / 2);
    return aside == 0 ? side_ : std::copysign(1.0f, aside);
}

float boatInput::readKeys() {
    // Steering wins over braking: with both held, the boat goes on ahead.
    direction = isBraking && steerAmount == 0 ? astern : 1;
    return steerAmount == 0 ? 0 : std::copysign(1.0f, steerAmount);
}

/// Open water lets it lean into its turns; near the shore the bow is pushed aside too.
void boatInput::steer(float side, bool isNearShore) {
    const float rudder = -side * (isNearShore ? regionSteerAngle.z : regionSteerAngle.x);
    const float bow = isNearShore ? side * 90 : 0;
    hull_->turn(boatHull::sternLeft, rudder);
    hull_->turn(boatHull::sternRight, rudder);
    hull_->turn(boatHull::bowLeft, bow);
    hull_->turn(boatHull::bowRight, bow);

    // Starts from rest each time, or the lean below would add up step by step. A left turn gives
    // the left stern -1.8 and the right bow -0.6, heights of -0.8 and 0.4.
    hull_->waterLevel.fill(boatHull::level);
    if (isNearShore || side == 0) return;
    const bool isLeft = side < 0;
    hull_->waterLevel[isLeft ? boatHull::sternLeft : boatHull::sternRight] -= 0.8f;
    hull_->waterLevel[isLeft ? boatHull::bowRight : boatHull::bowLeft] += 0.4f;
}

/// Units/s in open water.
float boatInput::determineSpeed(bool isNearShore) const {
    if (isNearShore) return isPirate ? 8 : 5;
    return isPirate ? 35 : 20;
}

}  // namespace game
