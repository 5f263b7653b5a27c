#include "police/driveCopCar.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "managers/copsManager.h"
#include "managers/gameManager.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "police/chaseWays.h"
#include "police/policeUnits.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float releaseDistance = 45;  // units
constexpr float closeDistance = 16;    // units from which it no longer follows, but manoeuvres
constexpr float slowPrey = 5;          // units/s: who is slower is surrounded
constexpr float cornerSpeed = 11;      // units/s where its way turns
constexpr float braking = 9;           // units/s² that it reckons with
constexpr float rammingDistance = 4;   // units
constexpr float rammingGrip = 3;       // tyre friction

vec3 flat(const vec3& direction) {
    return platform::normalized({direction.x, 0, direction.z});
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
    forgetStandstill();
    driveAway = stopTheCar = characterInCar = false;
    copInCar = !roadBlockItem;
    canBeuk = true;
    side = visibleCounter = aside = 0;
    nextLook = 0;
    if (body) body->drag = 0, body->angularDrag = 2;
    if (physics) physics->tireFriction = unit ? unit->driving.tireFriction : tireFrictionSet;
}

void driveCopCar::onFrame() {
    if (characterInCar) return driveByHand();
    if (roadBlockItem || releaseWhenLeft() || !physics) return;
    if (stopTheCar || !copInCar || !police)
        stand();
    else
        driveCop();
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
    const bool isLeft = driveAway || visibleCounter > patience ||
                        glm::distance(player->position(), object().position()) > releaseDistance;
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
    const bool isNear = glm::distance(prey->position(), place) < closeDistance && ways->isOpen(place, prey->position());
    if (!isNear)
        drive(followStreets());
    else if (glm::length(velocity) < slowPrey)
        drive(surround(*prey));
    else
        drive(closeIn(*prey, velocity));
}

driveCopCar::Course driveCopCar::leave(const vec3& from) const {
    const vec3 place = object().position();
    return {place + flat(place - from) * 20.0f, unit->driving.maxSpeed};
}

/// As fast as the next corner allows.
driveCopCar::Course driveCopCar::followStreets() const {
    const vec3 corner = ways->next(object().position());
    const float distance = glm::distance(corner, object().position());
    return {corner, std::sqrt(cornerSpeed * cornerSpeed + 2 * braking * distance)};
}

/// Overtakes on its side, and then closes the road.
driveCopCar::Course driveCopCar::closeIn(const SceneObject& prey, const vec3& velocity) {
    const float speed = glm::length(velocity);
    const vec3 ahead = flat(velocity), right = glm::cross(vec3(0, 1, 0), ahead);
    const vec3 gap = object().position() - prey.position();
    const float inFront = glm::dot(gap, ahead), beside = glm::dot(gap, right);
    if (side == 0) side = engine().random.range(0, 2) ? 1.0f : -1.0f;
    if (inFront > 3 && glm::dot(object().forward(), ahead) > 0.5f)
        return {object().position() + ahead * 8.0f - right * beside, speed * 0.6f};
    if (unit->driving.arrestPower > 0 && canBeuk && glm::length(gap) < rammingDistance) beuk();
    return {prey.position() + ahead * (4 + speed * 0.3f) + right * side * 2.2f, INFINITY};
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
    physics->tireFriction = unit->driving.tireFriction;
}

/// Stops a little way off, so that he may still get away.
driveCopCar::Course driveCopCar::surround(const SceneObject& prey) const {
    constexpr float room = 5.5f;  // units
    const float distance = glm::distance(prey.position(), object().position());
    return {prey.position(), std::max(distance - room, 0.0f) * 1.5f};
}

// --- hands and feet

void driveCopCar::drive(const Course& course) {
    const double now = engine().clock.now();
    const vec3 place = object().position();
    const float distance = glm::distance(course.aim, place);
    if (now >= nextLook) {
        nextLook = now + (distance < closeDistance ? 0.08 : 0.16);
        aside = turnAside(course.aim);
    }
    const float turn = platform::angleBetween(object().angles().y, platform::yawOf(course.aim - place)) + aside;
    const float sharpness = std::abs(std::sin(std::clamp(turn, -90.0f, 90.0f) * platform::degreesToRadians));
    // In a bend it is as fast as its tyres hold on the circle that leads to its aim.
    constexpr float hold = 17;  // units/s² for a friction of 1
    const float radius = std::max(distance, 4.0f) / (2 * std::max(sharpness, 0.01f));
    const float speed = std::min(course.speed, std::sqrt(hold * physics->tireFriction * radius));

    if (course.speed > 1)
        checkStandstill(1);
    else
        forgetStandstill();
    physics->handbrakeInput = 0;
    physics->steerInput = std::clamp(turn / 30, -1.0f, 1.0f);
    physics->throttleInput = physics->speed() < speed ? 1 : 0;
    physics->brakeInput = std::clamp((physics->speed() - speed) / 4, 0.0f, 1.0f);
    if (!backsOut()) return;
    physics->steerInput = -physics->steerInput;
    physics->throttleInput = -1;
    physics->brakeInput = 0;
}

}  // namespace game
