#include "vehicles/vehiclePhysics.h"

#include <algorithm>
#include <cmath>

#include "platform/engine.h"
#include "platform/network/networkView.h"
#include "platform/physics/physics.h"
#include "vehicles/crashEffects.h"
#include "vehicles/groundTable.h"
#include "vehicles/tireTracks.h"
#include "vehicles/vehicleSound.h"

namespace game {

using platform::Clock;
using platform::moveTowards;
using platform::normalized;
using platform::RigidBody;

namespace {

constexpr float step = Clock::physicsStep;
constexpr float gripAcceleration = 17;  ///< units/s² that tyres of friction 1 hold in a corner
constexpr float firstGear = 4;      ///< units/s² from a standstill that it gives even to a lorry with a weak engine
constexpr float firstGearTop = 10;  ///< units/s where it gives nothing any more
constexpr float brakingGrip = 2;    ///< times as much under the brakes: the player sees 25 units ahead

// What slows it, in units/s² or as a part of the grip
constexpr float engineBrake = 2.5f;     ///< units/s² without throttle
constexpr float downToTopSpeed = 4;     ///< units/s² where it is faster than its engine
constexpr float handbrakeDrag = 0.45f;  ///< of the grip
constexpr float cornerDrag = 0.6f;      ///< of the engine's push, in the hardest corner

// What loosens the tyres, as a part of their grip
constexpr float byHandbrake = 0.35f;
constexpr float byWheelSpin = 0.03f;  ///< for each unit/s

// Springs
constexpr float travelUp = 0.3f, travelDown = 0.12f;  ///< units that a wheel moves from its rest
constexpr float stiffness = 100;                      ///< 1/s²: squared frequency of the body on its springs
constexpr float damping = 12;                         ///< 1/s
constexpr float bumpStop = 0.14f;                     ///< units of travel after which the springs get hard
constexpr float bumpStiffness = 700;                  ///< 1/s²
constexpr float forceHeight = 0.18f;                  ///< units below the centre of mass where tyres push: it leans
constexpr float steepest = 0.3f;                      ///< height of the normal of ground on which a wheel still stands

// Steering
constexpr float steerRate = 8;        ///< 1/s from the middle to the stop, for a handling of 1
constexpr float returnRate = 2.5f;    ///< times as fast back to the middle
constexpr float calmingRate = 1.6f;   ///< times as fast out of a turn as into it
constexpr float slideTime = 0.07f;    ///< s in which the tyres end a slide that they can hold
constexpr float strongestTurn = 16;   ///< radians/s²
constexpr float lyingTime = 0.8f;     ///< s on its side before it gets up
constexpr float largestDrift = 0.5f;  ///< radians between nose and way, without handbrake
constexpr float driftEnds = 1.5f;     ///< 1/s at which the car comes round by itself
constexpr float spinEnds = 8;         ///< 1/s for what exceeds the largest drift

/// Glances off walls instead of being caught by them.
const platform::PhysicMaterial bodywork{"bodywork", 0.12f, 0.1f};

}  // namespace

void vehiclePhysics::onEnable() {
    body_ = get<RigidBody>();
    speed_ = steer_ = atRest_ = 0;
    leap_ = {};
    for (Wheel& wheel : wheels) wheel.slip = 0;  // or they would smoke where it appears
    for (platform::Collider* collider : object().allInChildren<platform::Collider>(true))
        if (!collider->material()) collider->setMaterial(&bodywork);
}

void vehiclePhysics::stopTireSounds() {
    if (auto* sound = get<vehicleSound>()) sound->stopTires();
}

void vehiclePhysics::onPhysicsStep() {
    if (platform::isMine(object())) reckon();
}

void vehiclePhysics::reckon() {
    if (!body_ || body_->isKinematic()) {
        speed_ = 0;
        return;
    }
    if (body_->isSleeping() && throttleInput == 0) return;
    measureWheels();
    balance();
    Footing footing = standOnWheels();
    if (footing.share > 0)
        drive(footing);
    else
        speed_ = glm::dot(body_->velocity(), object().forward());
    if (leap_.time > 0) fly(footing);
    if (leap_.flipSteps > 0)
        turnOver();
    else if (footing.share < 0.5f)
        keepUpright();
    else
        lying_ = 0;
    rest(footing);
}

/// Where the wheels hang is taken from their objects, once for each.
void vehiclePhysics::measureWheels() {
    for (size_t i = 0; i < wheels.size(); ++i) {
        SceneObject* wheel = wheels[i].object;
        Spring& spring = springs_[i];
        if (wheel ? spring.object == wheel : spring.rest != vec3(0)) continue;
        spring.object = wheel;
        spring.rest = wheel ? object().toLocal(wheel->position())
                            : vec3(i % 2 ? 0.7f : -0.7f, wheels[i].radius, i < 2 ? 1.15f : -1.15f);
        if (!wheel) continue;
        const vec3 above = object().toWorld(spring.rest + vec3(0, 1, 0));
        spring.place = wheel->localPosition();
        spring.up = (wheel->parent() ? wheel->parent()->toLocal(above) : above) - spring.place;
        spring.turn = wheel->localRotation();
    }
}

/// Puts the centre of mass low between the wheels, and makes the car as hard to turn as its length says.
void vehiclePhysics::balance() {
    const vec3 &front = springs_[frontLeft].rest, &rear = springs_[rearRight].rest;
    wheelbase_ = std::max(front.z - rear.z, 0.5f);
    const float middle = (front.x + springs_[frontRight].rest.x) / 2;  // a plane's rear wheels stand closer together
    vec3 centre(middle, (front.y + rear.y) / 2 + centreOfMassHeight, (front.z + rear.z) / 2);
    if (centreOfMassMode == CentreOfMass::marker && centreOfMassMarker)
        centre = object().toLocal(centreOfMassMarker->position());
    vec3 size(std::abs(rear.x - front.x) + 0.4f, 1, wheelbase_ * 1.6f);
    vec3 squares = size * size;
    inertia_ = body_->mass() / 12 * vec3(squares.y + squares.z, squares.x + squares.z, squares.x + squares.y);
    body_->setCentreOfMass(centre);
    body_->setInertia(inertia_);
}

// --- springs

vehiclePhysics::Footing vehiclePhysics::standOnWheels() {
    const vec3 up = object().up();
    const float load = body_->mass() / 4;
    const float weight = -engine().physics.gravity.y;
    const float soft = std::clamp(softness, 0.3f, 3.0f);
    std::array<platform::Physics::Ray, 4> rays;
    std::array<platform::RayHit, 4> hits;
    for (size_t i = 0; i < wheels.size(); ++i)
        rays[i] = {object().toWorld(springs_[i].rest) + up * travelUp, -up, travelUp + wheels[i].radius + travelDown};
    engine().physics.raycast(rays, hits, platform::seenLayers, platform::Triggers::hidden, &object());
    Footing footing;
    for (size_t i = 0; i < wheels.size(); ++i) {
        Wheel& wheel = wheels[i];
        Spring& spring = springs_[i];
        const platform::RayHit& hit = hits[i];
        wheel.isGrounded = hit && hit.normal.y > steepest;
        if (!wheel.isGrounded) {
            spring.lift = moveTowards(spring.lift, -travelDown, 2 * step);
            wheel.contact = rays[i].origin - up * rays[i].length;
            wheel.ground = nullptr;
            continue;
        }
        spring.lift = travelUp + wheel.radius - hit.distance;
        wheel.contact = hit.point;
        if (wheel.ground != hit.collider || hit.collider->material() != spring.seen)
            lookAtGround(wheel, spring, *hit.collider);

        const RigidBody* below = hit.collider->body();
        const vec3 groundVelocity = below ? below->velocityAt(hit.point) : vec3(0);
        const float closing = -glm::dot(body_->velocityAt(hit.point) - groundVelocity, hit.normal);
        float push = weight + (stiffness * spring.lift + damping * closing) / soft;
        if (spring.lift > bumpStop) push += bumpStiffness * (spring.lift - bumpStop);
        body_->addForceAt(hit.normal * std::max(push, 0.0f) * load, hit.point);

        footing.share += 0.25f;
        footing.normal += hit.normal;
        footing.velocity += groundVelocity;
        const float sinks = 1 - std::clamp(offRoad, 0.0f, 1.0f);
        footing.grip += wheel.surface ? 1 - (1 - wheel.surface->grip) * sinks : 1;
        footing.drag += wheel.surface ? wheel.surface->drag * sinks : 0;
    }
    if (footing.share > 0) {
        const float count = footing.share * 4;
        footing.normal = normalized(footing.normal);
        footing.velocity /= count;
        footing.grip /= count;
        footing.drag /= count;
    }
    return footing;
}

void vehiclePhysics::lookAtGround(Wheel& wheel, Spring& spring, platform::Collider& collider) {
    wheel.ground = collider;
    spring.seen = collider.material();
    wheel.surface = groundUnder(collider.material());
}

// --- engine, brakes, steering

void vehiclePhysics::drive(const Footing& footing) {
    Motion motion;
    motion.up = footing.normal;
    motion.ahead = normalized(object().forward() - footing.normal * glm::dot(object().forward(), footing.normal));
    motion.right = glm::cross(footing.normal, motion.ahead);
    const vec3 velocity = body_->velocity() - footing.velocity;
    speed_ = glm::dot(velocity, motion.ahead);
    motion.spin = glm::dot(body_->angularVelocity(), footing.normal);
    // Turning, a car's middle moves outwards a little.
    motion.slide = glm::dot(velocity, motion.right) - motion.spin * wheelbase_ * 0.3f;
    motion.sideSpeed = glm::dot(velocity, motion.right);
    motion.grip = std::max(tireFriction, 0.0f) * footing.grip * gripAcceleration;

    const float driven = thrust(motion.grip, motion.wheelSpin);
    const float along = pushAlong(motion, driven, footing.drag);
    const vec3 push = motion.ahead * along + motion.right * pushAcross(motion);
    body_->addForceAt(push * body_->mass() * footing.share, body_->centreOfMass() - motion.up * forceHeight);
    steer(motion, std::abs(driven), footing.share);
    turnWheels(motion);
}

/// Along the nose the engine pushes, and all that brakes works against the motion, down to a standstill. So does the
/// throttle, until the car rolls the way that its driver wants.
float vehiclePhysics::pushAlong(const Motion& motion, float driven, float drag) const {
    float push = driven * (1 - cornerDrag * assist() * cornering_);
    float brake = std::clamp(brakeInput, 0.0f, 1.0f);
    constexpr float rollsOut = 0.1f;  // of the brakes: ends with the throttle
    constexpr float rolls = 0.02f;    // units/s; less is rounding, and would hold a standing car for ever
    if (throttleInput != 0) brake = std::max(brake - rollsOut, 0.0f);
    if (throttleInput * speed_ < -rolls) brake = std::max(brake, std::min(std::abs(throttleInput), 1.0f));
    float resistance = brake * maxBrakeForce / body_->mass() + handbrake() * handbrakeDrag * motion.grip + drag;
    if (throttleInput == 0) resistance += engineBrake;
    resistance = std::min(resistance, std::max(motion.grip * brakingGrip, 1.0f));
    const float toStop = -(speed_ / step + push + glm::dot(engine().physics.gravity, motion.ahead));
    return push + std::clamp(toStop, -resistance, resistance);
}

/// Across it the tyres end every slide, as far as they grip.
float vehiclePhysics::pushAcross(const Motion& motion) {
    const float grip = motion.grip * (1 - byHandbrake * handbrake()) * (1 - byWheelSpin * motion.wheelSpin);
    const float toHold = -motion.slide / slideTime - glm::dot(engine().physics.gravity, motion.right);
    const float push = std::clamp(toHold, -grip, grip);
    cornering_ = grip > 0 ? std::abs(push) / grip : 0;
    return push;
}

void vehiclePhysics::steer(const Motion& motion, float driven, float share) {
    const float eager = eagerness(), wheel = std::clamp(steerInput, -1.0f, 1.0f);
    const bool isReturning = wheel * steer_ <= 0 && steer_ != 0;  // the wheel springs back by itself
    steer_ = moveTowards(steer_, wheel, (isReturning ? returnRate : 1.0f) * steerRate * (0.3f + 0.7f * eager) * step);

    // Without help the engine swings the tail round too.
    const float wanted = wantedTurn(motion.sideSpeed, motion.grip + (1 - assist()) * driven);
    const bool isCalming = std::abs(wanted) < std::abs(motion.spin);
    const float response = (3 + 9 * eager * eager) * (isCalming ? calmingRate : 1.0f);
    const float strongest = strongestTurn * std::min(1.0f, motion.grip / gripAcceleration * 1.5f) * share;
    const float turn = std::clamp((wanted - motion.spin) * response, -strongest, strongest);
    body_->addTorque(motion.up * turn * inertia_.y);
}

void vehiclePhysics::turnWheels(const Motion& motion) {
    for (size_t i = 0; i < wheels.size(); ++i) {
        const bool isRear = i >= rearLeft;
        const float ahead = isRear ? motion.wheelSpin + 0.5f * handbrake() * std::abs(speed_) : 0;
        wheels[i].slip = wheels[i].isGrounded ? std::abs(motion.slide) + ahead : 0;
        const float rolling = isRear ? speed_ * (1 - 0.7f * handbrake()) + motion.wheelSpin : speed_;
        const float degrees = rolling * step / wheels[i].radius / platform::degreesToRadians;
        springs_[i].spin = std::fmod(springs_[i].spin + degrees, 360.0f);
    }
}

/// Units/s² that the engine gives; it fades towards the top speed. `wheelSpin` is by how much the wheels outrun the
/// car.
float vehiclePhysics::thrust(float grip, float& wheelSpin) const {
    const float throttle = std::clamp(throttleInput, -1.0f, 1.0f);
    if (throttle == 0) return 0;
    const float way = throttle > 0 ? 1.0f : -1.0f;
    const float top = std::max(throttle > 0 ? maxSpeedForward : std::min(maxSpeedReverse, maxSpeedForward), 0.1f);
    const float part = speed_ * way / top;
    float force = std::abs(throttle) * maxDriveForce / body_->mass();
    if (part > 0) force *= 1 - part * part;
    if (force > 0) force = std::max(force, std::abs(throttle) * firstGear * (1 - std::abs(speed_) / firstGearTop));
    if (force < 0)
        return std::max(force, -downToTopSpeed) * way;       // too fast for its engine: rolls down to its top speed
    constexpr float ofGrip = 0.75f, atLeast = 4, whole = 3;  // of the grip, units/s², from this grip on
    constexpr float spinsFrom = 0.6f;                        // of the traction
    const float traction = ofGrip * grip + atLeast * std::min(1.0f, grip / whole);
    const float excess = force - spinsFrom * traction;
    if (excess > 0 && !tractionControl)
        wheelSpin = std::min(std::max(maxDriveSlip, 0.0f), excess * std::max(0.0f, 1 - std::abs(part) * 1.5f));
    return std::min(force, traction) * way;
}

float vehiclePhysics::eagerness() const {
    return std::clamp(handlingBias, 0.0f, 1.2f);
}
float vehiclePhysics::handbrake() const {
    return std::clamp(handbrakeInput, 0.0f, 1.0f);
}

/// 0..1: how much the car helps its driver.
float vehiclePhysics::assist() const {
    return steeringAssist ? std::clamp(steeringAssistRatio * 2, 0.0f, 1.0f) : 0.0f;
}

/// Radians/s to the right that the driver asks for, and that the car grants.
float vehiclePhysics::wantedTurn(float sideSpeed, float grip) const {
    // Full lock is the sharpest turn that wheels or tyres allow, so that a tap is a small correction at any speed.
    const float pace = std::max(std::abs(speed_), 0.5f);
    const float byWheels = pace * std::tan(std::min(maxSteerAngle, 60.0f) * platform::degreesToRadians) / wheelbase_;
    const float looseness = 1.1f * handbrake() + 0.6f * (1 - assist());
    const float byGrip = grip / pace * ((steeringLimit ? 0.8f : 1.1f) + 0.35f * eagerness() + looseness);
    float turn = steer_ * std::min(byWheels, byGrip) * std::clamp(speed_ / 0.5f, -1.0f, 1.0f);
    if (speed_ < 2) return turn;

    // Nose and way apart: the car comes round by itself, at the latest before it would spin.
    const float drift = std::atan2(sideSpeed, speed_);
    const float largest = largestDrift * (2.1f - 1.1f * assist()) + 0.4f * handbrake();
    turn += drift * assist() * driftEnds;
    if (std::abs(drift) > largest) turn += (drift - std::copysign(largest, drift)) * spinEnds;
    return turn;
}

/// In the air it turns its wheels down, so that it lands on them. Left lying on its side or its roof, it rolls over.
void vehiclePhysics::keepUpright() {
    constexpr float rights = 9, calms = 2;            // 1/s², 1/s
    constexpr float slow = 3, lifts = 5, rolls = 14;  // units/s, units/s², radians/s²
    constexpr float fastestRoll = 3;                  // radians/s
    const vec3 up = object().up(), spin = body_->angularVelocity();
    if (up.y > 0.2f) {
        const vec3 turn = glm::cross(up, vec3(0, 1, 0)) * rights - vec3(spin.x, spin.y * 0.3f, spin.z) * calms;
        return body_->addTorque(turn * inertia_);
    }
    const bool lies = glm::length(body_->velocity()) < slow;
    lying_ = lies ? lying_ + step : 0;
    if (lying_ < lyingTime) return;
    const vec3 ahead = object().forward();
    const float side = glm::dot(glm::cross(up, vec3(0, 1, 0)), ahead) < 0 ? -1.0f : 1.0f;
    body_->addForce({0, lifts * body_->mass(), 0});
    if (glm::dot(spin, ahead) * side < fastestRoll) body_->addTorque(ahead * side * rolls * inertia_.z);
}

// --- leaps

void vehiclePhysics::leap(float time) {
    const float rise = get<RigidBody>()->velocity().y;
    leap_ = {.time = time, .fall = std::max(2 * rise / time + engine().physics.gravity.y, 0.0f)};
}

/// Done a little before it lands, so that the wheels come first.
void vehiclePhysics::flip() {
    constexpr float share = 0.8f;  // of the leap
    const float time = leap_.time * share;
    leap_.flipRate = 360 * platform::degreesToRadians / time;
    leap_.flipSteps = static_cast<int>(time / step) + 1;
    get<RigidBody>()->setAngularVelocity(object().right() * leap_.flipRate);
}

void vehiclePhysics::fly(const Footing& footing) {
    const bool hasLanded = footing.share > 0 && body_->velocity().y < 0;
    const bool isInWater = object().position().y < -0.5f;
    if (hasLanded) land();
    if (hasLanded || isInWater)
        leap_ = {};
    else
        body_->addForce({0, -leap_.fall * body_->mass(), 0});
}

void vehiclePhysics::turnOver() {
    const bool isDone = --leap_.flipSteps == 0;
    body_->setAngularVelocity(isDone ? vec3(0) : object().right() * leap_.flipRate);
}

void vehiclePhysics::land() {
    if (auto* tracks = get<tireTracks>()) tracks->raiseDust();
    if (auto* effects = get<crashEffects>()) effects->thud();
}

/// A car that stands still and is not driven sleeps, and costs nothing until something touches it.
void vehiclePhysics::rest(const Footing& footing) {
    constexpr float slow = 0.004f, fallsAsleep = 0.5f;  // squares of units/s and radians/s, s
    const vec3 velocity = body_->velocity(), spin = body_->angularVelocity();
    const bool still = throttleInput == 0 && footing.share > 0.7f && footing.velocity == vec3(0) &&
                       glm::dot(velocity, velocity) < slow && glm::dot(spin, spin) < slow;
    atRest_ = still ? atRest_ + step : 0;
    if (atRest_ < fallsAsleep) return;
    atRest_ = speed_ = 0;
    body_->sleep();
}

// --- what is seen

void vehiclePhysics::onFrame() {
    const float time = engine().clock.frameTime();
    const bool stands = body_ && body_->isSleeping();
    for (size_t i = 0; i < wheels.size(); ++i) {
        Spring& spring = springs_[i];
        SceneObject* wheel = wheels[i].object;
        if (!wheel || spring.object != wheel || (stands && std::abs(spring.lift - spring.shown) < 0.001f)) continue;
        spring.shown += (spring.lift - spring.shown) * std::min(1.0f, 25 * time);
        const float angle = i < rearLeft ? steer_ * std::min(maxSteerAngle, 40.0f) : 0;
        wheel->setLocal(spring.place + spring.up * std::clamp(spring.shown, -travelDown, 0.15f),
                        platform::rotationOf(0, angle) * platform::rotationOf(spring.spin, 0) * spring.turn,
                        wheel->localScale());
    }
}

}  // namespace game
