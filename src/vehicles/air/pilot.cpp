/*
 * Turns wishes for height, pull and pitch into forces on one rigid body. park() holds that body
 * still until takeOff() releases it. In their physics step, derived classes let isTooLow() choose
 * between lift() and carry(), then push, tilt and turn.
 */
#include "vehicles/air/pilot.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "platform/physics/physics.h"
#include "vehicles/air/rotors.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"

namespace game {

void pilot::onCreate() {
    body = get<platform::RigidBody>();
    rotors = get<game::rotors>();
}

void pilot::wreck() {
    // Named in full, so that a derived leave() does not run and set `goingDown`.
    vehicleController::leave();
    rotors->runDown();
    body->setAngularVelocity({0.6f, 4, 0.4f});  // it spins as it falls
}

void pilot::park() {
    body->setKinematic(true);
    rotors->setSpeed(0);
    heliAngleForward = 0;
    targetHeight = targetHeightSet;
}

void pilot::takeOff() {
    body->setMass(2000);
    body->setKinematic(false);
    body->gravity = true;
}

bool pilot::isInWater() const {
    const auto* water = get<vehicleEnterWaterBehaviour>();
    return water && water->isInWater;
}

// --- forces

bool pilot::isTooLow() const {
    const float speed = body->velocity().y, gravity = -engine().physics.gravity.y;
    // Adds the height it would still coast: rising at 10 under gravity 10 makes 100 / 20 = 5
    // units, so for a goal of 10 the lifting ends at height 5.
    return targetHeight > height() + std::copysign(speed * speed, speed) / (2 * gravity);
}

void pilot::lift(float force) {
    body->addForce({0, force - body->mass() * engine().physics.gravity.y, 0});
}

void pilot::carry() {
    constexpr float play = 0.1f;  // units
    // Higher than this band nothing carries it, and its weight brings it back.
    if (height() > targetHeight && height() < targetHeight + play) lift(0);
}

void pilot::push(float force) {
    body->addForce(object().forward() * force);
}

void pilot::tilt(float pitch) {
    heliAngleForward = pitch;
    const float turning = body->angularVelocity().y;
    object().setRotation(platform::rotationOf(pitch, object().angles().y, -20 * turning));
    // Pitch and roll were just set by hand; only the spin about the vertical may go on.
    body->setAngularVelocity({0, turning, 0});
}

void pilot::turn(float torque) {
    body->addTorque({0, torque, 0});
}

float pilot::speedAhead() const {
    return glm::dot(body->velocity(), object().forward());
}

}  // namespace game
