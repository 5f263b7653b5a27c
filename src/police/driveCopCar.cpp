#include "police/driveCopCar.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "police/chaseWays.h"
#include "police/copsManager.h"
#include "police/policeUnits.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float releaseDistance = 45;  // units
constexpr float closeDistance = 16;    // units from which it no longer follows, but manoeuvres
constexpr float slowPrey = 4;          // units/s: who is slower is surrounded
constexpr float cornerSpeed = 11;      // units/s where its way turns
constexpr float braking = 9;           // units/s² that it reckons with
constexpr float room = 8.5f;           // units that are left around who has stopped, so that he may get away again
constexpr float carLength = 4.5f;
constexpr float rammingDistance = 4;  // units
constexpr float rammingGrip = 3;      // tyre friction

/// Units/s from which it still comes to a stop.
float fastestBefore(float distance) {
    return std::sqrt(2 * braking * std::max(distance, 0.0f));
}

}  // namespace

void driveCopCar::onCreate() {
    carController::onCreate();
    visibleBody = object().getInChildren<platform::MeshRenderer>();
}

void driveCopCar::onEnable() {
    police = find<copsManager>("copsManager");
    ways = find<chaseWays>("copsManager");
    cancelDelayed();
    stopTurn();  // it may have gone to its pool while it backed out
    driveAway = stopTheCar = characterInCar = false;
    copInCar = !roadBlockItem;
    canBeuk = true;
    side = visibleCounter = aside = standsFor = 0;
    nextLook = attacksAt = 0;
    standsOff = sparesPrey = false;
    behindPolice = INFINITY;
    if (body) body->drag = 0, body->angularDrag = 2;
    if (!physics || !unit) return;
    physics->tireFriction = unit->driving.tireFriction;
    physics->maxDriveForce = unit->driving.copMotorForce;
    physics->handlingBias = unit->driving.copHandlingBias;
    physics->steeringLimit = true;
}

/// Its officers go on without it.
void driveCopCar::onDisable() {
    letCrewGo();
}

void driveCopCar::enter() {
    carController::enter();
    roadBlockItem = false;
    if (auto* health = get<healthManager>()) health->setDriversHealth();
    letCrewGo();
    if (!physics || !unit) return;
    tireFrictionSet = unit->driving.tireFriction;
    handlingBiasBegin = unit->driving.charHandlingBias;
    physics->maxDriveForce = unit->driving.charMotorForce;
    physics->steeringLimit = false;
}

/// Fast as they are, they brake for a corner by themselves, and take it as tightly as the player's own car.
Cornering driveCopCar::cornering(float, bool) const {
    static constexpr CornerBand bands[] = {
        {7, 0.8f, 0, true}, {15, 0.3f, 0.2f, true}, {20, 0.5f, 0.4f, true}, {INFINITY, 0.2f, 0.7f, true}};
    return {.bands = bands, .brake = 0.3f, .fastSteer = [](float) { return 1.0f; }};
}

void driveCopCar::onFrame() {
    if (characterInCar) return driveByHand();
    if (roadBlockItem) return sink();
    if (releaseWhenLeft() || !physics) return;
    const bool isDone = isRunOver() && !scene().isMatch;  // nobody shoves the player about behind the last screen
    if (copInCar && !stopTheCar && police && !isDone) return driveCop();
    stand();
    if (copInCar || stopTheCar) return;
    openDoors();
    watchCrew();
}

/// A car of a road block that was shoved into the water is gone.
void driveCopCar::sink() {
    constexpr float lowest = -5;  // units
    if (object().position().y < lowest) object().setActive(false);
}

/// Whoever has hit the player gives him a moment.
void driveCopCar::onContact(const platform::Contact& contact) {
    constexpr float noticed = 500;  // kg * units/s
    if (unit && manager() && manager()->isPlayer(contact.other) && glm::length(contact.impulse) > noticed)
        attacksAt = engine().clock.now() + unit->driving.fallsBackFor;
}

bool driveCopCar::isSeen() const {
    return visibleBody && visibleBody->isSeen();
}

/// Nobody sees how it goes back to its pool.
bool driveCopCar::releaseWhenLeft() {
    const SceneObject* player = manager() ? manager()->controlled() : nullptr;
    if (!player) return false;
    constexpr float patience = 3;  // s without its crew
    const bool seen = isSeen();
    visibleCounter = seen || copInCar ? 0 : visibleCounter + engine().clock.frameTime();
    const float distance = glm::distance(player->position(), object().position());
    const bool isLeft = driveAway || visibleCounter > patience || distance > releaseDistance ||
                        (isWedged() && distance > closeDistance);
    if (seen || !isLeft) return false;
    object().setActive(false);
    return true;
}

// --- the chase

void driveCopCar::driveCop() {
    const SceneObject* prey = police->hunted();
    if (!prey) return stand();
    const vec3 place = object().position();
    if (driveAway) return drive(leave(prey->position()));
    const auto* preyBody = prey->get<platform::RigidBody>();
    const vec3 velocity = preyBody ? preyBody->velocity() : vec3(0);
    const float speed = glm::length(velocity), distance = glm::distance(prey->position(), place);
    watchPrey(*prey, speed);
    standsOff = ways->headway() < slowPrey || prey->hasTag("mainCharacter");
    const bool isNear = distance < closeDistance && ways->isOpen(place, prey->position());
    Course course = !isNear ? followStreets() : standsOff ? surround(*prey) : closeIn(*prey, velocity);
    course.speed = std::min(course.speed, fastestTowards(*prey, velocity));
    if (standsOff) course.speed = std::min({course.speed, speed + fastestBefore(distance - room), queueSpeed()});
    drive(course);
}

/// It hits its prey no harder than its force does, never into water, and brakes for who comes towards it.
float driveCopCar::fastestTowards(const SceneObject& prey, const vec3& velocity) const {
    const vec3 way = prey.position() - object().position(), towards = platform::level(way);
    const float straight = glm::dot(object().forward(), towards);
    if (straight < 0.5f) return INFINITY;
    const float impact = sparesPrey ? 0 : unit->driving.hitsWith;
    const float hit = glm::dot(velocity, towards) + impact;
    return std::max((hit + fastestBefore(glm::length(way) - carLength)) / straight, 0.0f);
}

/// Around who has stopped they wait behind each other, or they would push each other into him; and they back off so
/// that the first can make room.
float driveCopCar::queueSpeed() const {
    constexpr float gap = 5;  // units from its middle
    return behindPolice < gap ? 1.5f * (behindPolice - gap) : fastestBefore(behindPolice - gap);
}

/// It stops before the water, whoever went into it, and leaves him whom it follows room to turn there.
float driveCopCar::fastestOnLand() const {
    constexpr float farthest = 30, bank = 7, edge = 3;  // units
    constexpr float creeping = 2, leaving = 4;          // units/s
    const float dry = ways->dryWay(object().position(), platform::level(body->velocity()), farthest);
    if (dry == 0 && backsOut()) return leaving;  // it stands on the shore already, and goes back the way it came
    return dry < edge ? 0 : std::max(fastestBefore(dry - bank), creeping);
}

driveCopCar::Course driveCopCar::leave(const vec3& from) const {
    const vec3 place = object().position();
    return {place + platform::level(place - from) * 20.0f, unit->driving.maxSpeed};
}

/// As fast as the next corner allows.
driveCopCar::Course driveCopCar::followStreets() const {
    const vec3 corner = ways->next(object().position());
    return {corner, cornerSpeed + fastestBefore(glm::distance(corner, object().position()))};
}

/// Overtakes on its side, and then closes the road.
driveCopCar::Course driveCopCar::closeIn(const SceneObject& prey, const vec3& velocity) {
    const float speed = glm::length(velocity);
    const vec3 ahead = platform::level(velocity), right = glm::cross(vec3(0, 1, 0), ahead);
    const vec3 gap = object().position() - prey.position();
    const float inFront = glm::dot(gap, ahead), beside = glm::dot(gap, right);
    if (side == 0) side = engine().random.range(0, 2) ? 1.0f : -1.0f;
    if (inFront > 5 && glm::dot(object().forward(), ahead) > 0.5f)
        return {object().position() + ahead * 8.0f - right * beside, speed * 0.7f};
    if (sparesPrey || engine().clock.now() < attacksAt) {  // out of his way, and behind him
        const vec3 aside = right * std::copysign(room, beside);
        if (inFront > -carLength)
            return {object().position() + ahead * 8.0f + aside * 0.5f, speed + (inFront > 0 ? 3 : -3)};
        return {prey.position() - ahead * room, speed * 0.9f};
    }
    if (unit->driving.swerves && canBeuk && !isDelayed(&driveCopCar::endSlip) && glm::length(gap) < rammingDistance)
        beuk();
    return {prey.position() + ahead * (5 + speed * 0.4f) + right * side * 3.0f, speed + 4};
}

/// Swerves into its prey.
void driveCopCar::beuk() {
    canBeuk = false;
    side = -side;
    physics->tireFriction = rammingGrip;
    delay(&driveCopCar::resetBeuk, 1);
}

void driveCopCar::resetBeuk() {
    canBeuk = true;
    if (!isDelayed(&driveCopCar::endSlip)) endSlip();
}

/// Its tail comes round at once: whoever laid the patch sees what it does.
void driveCopCar::makeSlip() {
    if (!physics) return;
    constexpr float lasts = 2;            // s after the last drop
    constexpr float spin = 7, fast = 12;  // radians/s, units/s
    if (body && !isDelayed(&driveCopCar::endSlip)) {
        const float turning = spin * std::min(std::abs(physics->speed()) / fast, 1.0f);
        body->setAngularVelocity({0, std::copysign(turning, physics->steerInput), 0});
    }
    physics->tireFriction = 0;
    cancelDelayed(&driveCopCar::endSlip);
    delay(&driveCopCar::endSlip, lasts);
}

void driveCopCar::endSlip() {
    physics->tireFriction = unit ? unit->driving.tireFriction : tireFrictionSet;
}

/// Stands off, and makes room when it has come too close.
driveCopCar::Course driveCopCar::surround(const SceneObject& prey) const {
    const float distance = glm::distance(prey.position(), object().position());
    return {prey.position(), distance < room - 0.5f ? 1.5f * (distance - room) : INFINITY};
}

// --- hands and feet

void driveCopCar::drive(const Course& course) {
    const double now = engine().clock.now();
    const vec3 place = object().position();
    const float distance = glm::distance(course.aim, place);
    if (now >= nextLook) {
        nextLook = now + (distance < closeDistance ? 0.1 : 0.2);
        aside = turnAside(course.aim);
        if (const SceneObject* prey = police->hunted()) sparesPrey = endsInWater(*prey);
    }
    const float turn = platform::angleBetween(object().angles().y, platform::yawOf(course.aim - place)) + aside;
    const float sharpness = std::abs(std::sin(std::clamp(turn, -90.0f, 90.0f) * platform::degreesToRadians));
    // In a bend it is as fast as its tyres hold on the circle that leads to its aim.
    constexpr float hold = 17;  // units/s² for a friction of 1
    const float radius = std::max(distance, 4.0f) / (2 * std::max(sharpness, 0.01f));
    const float fastest = fastestOnLand();
    const float speed = std::min({course.speed, std::sqrt(hold * physics->tireFriction * radius), fastest});

    if (course.speed > 1)
        checkStandstill(1);
    else
        forgetStandstill();
    physics->handbrakeInput = 0;
    physics->steerInput = std::clamp(turn / 30, -1.0f, 1.0f);
    physics->throttleInput = physics->speed() < speed ? 1 : 0;
    physics->brakeInput = std::clamp((physics->speed() - speed) / 4, 0.0f, 1.0f);
    if (!backsOut() && course.speed >= 0) return;
    rollBack(std::min(fastest, backsOut() ? INFINITY : -course.speed));
}

/// Stuck again after a short time, it backs out farther.
float driveCopCar::backingTime() {
    constexpr double memory = 12;  // s
    const double now = engine().clock.now();
    attempts = now < lastBacked + memory ? std::min(attempts + 1, 4) : 0;
    lastBacked = now;
    return 1 + 0.5f * static_cast<float>(attempts);
}

/// Slowly, since it can't see what is behind it.
void driveCopCar::rollBack(float speed) {
    constexpr float fastest = 6;  // units/s
    const float back = std::min(speed, fastest);
    physics->steerInput = backsOut() ? -physics->steerInput : 0;
    physics->throttleInput = physics->speed() > -back ? -1 : 0;
    physics->brakeInput = physics->speed() < -back - 1 ? 1 : 0;
}

}  // namespace game
