#include "traffic/driveTrafficCar.h"

#include <glm/geometric.hpp>

#include "core/activities.h"
#include "core/layers.h"
#include "core/run.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "services/sounds.h"
#include "traffic/setupTrafficCar.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"
#include "world/roadHeading.h"

namespace game {

using platform::layerBit;
using platform::RayHit;

namespace {

constexpr float awakeDistance = 38;    // units from the player; unseen cars farther off are frozen
constexpr float releaseDistance = 80;  // units
constexpr float laneOffset = 2;        // units beside the middle of a cell
constexpr float noseLength = 1.8f;     // units
constexpr float closeUp = 5;           // units within which it brakes

constexpr platform::LayerMask onTheRoad = platform::seenLayers & ~(vehicleBoxes | layerBit(stoplicht));

}  // namespace

void driveTrafficCar::onEnable() {
    gridManager_ = find<Grid>("gridManager");
    visibleBody_ = object().getInChildren<platform::MeshRenderer>();
    enabledTime_ = movedTime_ = engine().clock.now();
    backUntil_ = 0;
    steppingIn = hitMainChar = characterInCar = false;
    canHorn_ = true;
    if (body) body->drag = 0, body->angularDrag = 2;
    cancelDelayed();
    stopTheCar = isGolfKart;
    if (!isGolfKart) beginTraffic();
}

void driveTrafficCar::beginTraffic() {
    canSwitchLane_ = false;
    delay(&driveTrafficCar::enableSwitchLane, 1);
    laneDirection_ = rightLane;
    auto* setup = get<setupTrafficCar>();
    if (isVluchtAuto) {
        if (setup) setup->setupAsGetawayCar();
    } else {
        if (setup) setup->setupAsTraffic();
        lastVelocity_ = isParked ? vec3(0) : object().forward() * 10.0f;
    }
    if (engine().random.range(0, 100) < 20) delay(&driveTrafficCar::switchPark, 5);
    canCheckCollide_ = true;
    delay(&driveTrafficCar::disableCollideChecker, 1);
    driveAsTraf = true;
}

void driveTrafficCar::onFrame() {
    if (isVluchtAuto)
        getawayFrame();
    else if (!player() || releaseWhenFar())
        return;
    if (driveAsTraf)
        trafficFrame();
    else if (characterInCar && !stopTheCar && !isRunOver())
        driveByHand();
    else
        standStill();
}

// --- taken by the player

void driveTrafficCar::enter() {
    carController::enter();
    driveAsTraf = false;
    if (auto* setup = get<setupTrafficCar>())
        setup->setupAsDrivable();  // it knows a driver by the car not being parked
    isParked = false;
    if (isJumpTruck && jumpTruckCollider) jumpTruckCollider->setActive(false);
    if (isVluchtAuto) winRobbery();
}

/// Two fingers bring it to a stop straight on, then the first one says where it backs out to.
void driveTrafficCar::steerByTouch() {
    carController::steerByTouch();
    if (engine().interface.freeFingers().size() > 1) physics->steerInput = physics->speed() < 0 ? sideOfFinger() : 0;
}

/// Whoever brakes a fast one goes straight on, whatever he steers; a slow one turns on the spot.
void driveTrafficCar::steerAlternative(float inputAmount, bool isBraking) {
    if (!physics || !canSteer || isRunOver()) return;
    const float pedal = physics->brakeInput;
    carController::steerAlternative(inputAmount, false);
    if (!isBraking) return;
    physics->brakeInput = pedal;
    if (glm::length(body->velocity()) < 10)
        physics->tireFriction = reverseGrip;
    else
        physics->steerInput = 0;
}

/// It stays where it is, but its wheels slide, or it would stand like a wall before whoever pushes it.
void driveTrafficCar::hitByPlayer() {
    stopTheCar = true;
    if (physics) physics->tireFriction = 0.15f;
}

void driveTrafficCar::leave() {
    carController::leave();
    if (isJumpTruck && jumpTruckCollider) jumpTruckCollider->setActive(true);
}

void driveTrafficCar::wreck() {
    const bool wasRobbers = isVluchtAuto && !characterInCar;
    carController::wreck();
    if (wasRobbers) winRobbery();
}

/// The robbers' car taken, wrecked or in the sea ends their robbery.
void driveTrafficCar::winRobbery() {
    if (auto* events = find<Activities>("activityEventManager")) events->stopRobbers();
}

const SceneObject* driveTrafficCar::player() const {
    return manager() ? manager()->controlled() : nullptr;
}

/// The robbers must not get lost: through the ground and back.
void driveTrafficCar::getawayFrame() {
    const auto* water = get<vehicleEnterWaterBehaviour>();
    if (object().position().y >= -1.5f || (water && water->isInWater) || !body) return;
    body->setVelocity(vec3(0));
    body->setAngularVelocity(vec3(0));
    const vec3 place = object().position();
    object().setPosition({place.x, 1, place.z});
}

bool driveTrafficCar::releaseWhenFar() {
    if (characterInCar) return false;
    const vec3 place = object().position();
    const bool far = glm::distance(place, player()->position()) > releaseDistance;
    const bool fellUnseen = driveAsTraf && place.y < -0.3f && !isSeen();
    if (!far && place.y >= -5 && !fellUnseen) return false;
    release();
    return true;
}

void driveTrafficCar::release() {
    if (isPooled)
        object().setActive(false);
    else
        object().destroy();
}

bool driveTrafficCar::isSeen() const {
    return visibleBody_ && visibleBody_->isSeen();
}

void driveTrafficCar::trafficFrame() {
    const bool near = player() && glm::distance(object().position(), player()->position()) < awakeDistance;
    const bool inMenu = manager() && !manager()->isGameStarted;
    if (!near && inMenu && engine().clock.now() - enabledTime_ > 1) return release();

    const bool awake = near || isSeen();
    if (body && body->isKinematic() == awake) {
        if (!awake) lastVelocity_ = body->velocity();
        body->setKinematic(!awake);
        if (awake) body->setVelocity(lastVelocity_);
        movedTime_ = engine().clock.now();
    }
    if (awake) driveAsTrafficCar();
}

void driveTrafficCar::standStill() {
    if (!physics) return;
    physics->throttleInput = 0;
    physics->brakeInput = 1;
}

void driveTrafficCar::driveAsTrafficCar() {
    if (!physics) return;
    const bool stands = brake_ || isParked || steppingIn || hitMainChar || stopTheCar;
    physics->throttleInput = stands ? 0 : 1;
    physics->brakeInput = stands ? 1 : 0;
    physics->handbrakeInput = 0;
    if (stopTheCar) return;

    if (gridManager_ && isNear(object(), currentTarget))
        headFor(nextRoadTarget(*gridManager_, roadTarget(), laneDirection_ == leftLane, engine().random));
    newSteer_ = bearingTo(object(), currentTarget, -laneOffset * static_cast<float>(laneDirection_));
    if (!isParked) sensor();
    physics->steerInput = newSteer_;
    clearJam();
}

/// Caught on something, or behind a wreck: after a while it backs out and tries the other lane, so that jams clear.
/// Where nobody looks it is simply gone.
void driveTrafficCar::clearJam() {
    const double now = engine().clock.now();
    if (now >= backUntil_) {
        const bool isContent = isParked || steppingIn || hitMainChar || std::abs(physics->speed()) > 0.5f ||
                               (brake_ && !hasGreen() && lightAhead(20));
        if (isContent) movedTime_ = now;
        const double patience = brake_ ? 5 : 2;  // s
        if (now - movedTime_ < patience) return;
        if (!isSeen() && !isVluchtAuto) return release();
        backUntil_ = movedTime_ = now + 1.2;
        if (canSwitchLane_) run(switchLane());
    }
    physics->throttleInput = -1;
    physics->brakeInput = 0;
    const bool isStraight = std::abs(newSteer_) < 0.3f;  // then its nose has to point to the other lane
    physics->steerInput = isStraight ? static_cast<float>(laneDirection_) : -newSteer_;
}

RayHit driveTrafficCar::look(const vec3& from, const vec3& direction, float length) const {
    return engine().physics.raycast(from, direction, length, onTheRoad, platform::Triggers::hidden, &object());
}

/// Beside it things are near, and it must notice them at once.
void driveTrafficCar::sensor() {
    const vec3 height = {0, 0.75f, 0}, ahead = object().forward(), right = object().right();
    const vec3 centre = object().position() + height, front = centre + ahead * noseLength;
    if (const double now = engine().clock.now(); now >= nextLook_) {
        nextLook_ = now + 0.1;
        brake_ = false;
        senseAhead(front);
    }
    constexpr float cos30 = 0.866f, sin30 = 0.5f;
    const platform::Physics::Ray rays[] = {{centre, ahead * cos30 - right * sin30, 3},
                                           {centre, ahead * cos30 + right * sin30, 3},
                                           {front, -right, 1},
                                           {front, right, 1}};
    RayHit hits[std::size(rays)];
    engine().physics.raycast(rays, hits, onTheRoad, platform::Triggers::hidden, &object());
    if (hits[0].hasTag("traffic")) newSteer_ = 0.1f;
    if (hits[1].hasTag("traffic")) newSteer_ = -0.1f;
    if (canSwitchLane_ && (hits[2].hasTag("traffic") || hits[3].hasTag("traffic"))) run(switchLane());
}

/// The player, other cars and red lights on the way.
void driveTrafficCar::senseAhead(const vec3& front) {
    constexpr float sight = 10;  // units
    const RayHit hit = look(front, object().forward(), sight);
    if (const RayHit light = lightAhead(hit ? hit.distance : sight)) {
        const SceneObject* post = light.collider->object().parent();
        const bool facesThisRoad = light.hasTag("stoplicht") && post && post->localScale().x == -1;
        brake_ = light.distance < closeUp && facesThisRoad && !isVluchtAuto && !hasGreen();
        return;
    }
    if (!hit) return;
    const SceneObject& other = *hit.object();
    const float gap = glm::distance(other.position(), front);
    const auto* health = hit.collider->object().root().get<healthManager>();
    if (manager() && manager()->isGameStarted && health && health->currentMainCar) {
        if (canHorn_ && glm::distance(other.position(), object().position()) < closeUp) run(horn());
        brake_ = true;
    }
    if (!hit.hasTag("traffic") && !hit.hasTag("vehicleCollider")) return;
    const auto* otherBody = other.get<platform::RigidBody>();
    const float otherSpeed = otherBody ? glm::length(otherBody->velocity()) : 0;
    if (gap < closeUp && !isVluchtAuto) {
        brake_ = true;
        return;
    }
    if (!canSwitchLane_ || (!isVluchtAuto && lightAhead(20))) return;
    const bool isSlower = otherBody && body && otherSpeed < glm::length(body->velocity());
    if (isSlower && sidesAreClear(front)) run(switchLane());
}

RayHit driveTrafficCar::lightAhead(float length) const {
    const vec3 front = object().position() + vec3(0, 0.75f, 0) + object().forward() * noseLength;
    return engine().physics.raycast(front, object().forward(), length, layerBit(stoplicht), platform::Triggers::seen,
                                    &object());
}

bool driveTrafficCar::hasGreen() const {
    if (!manager()) return true;
    const int turn = currentDirection - manager()->allowedDirection;
    return turn == 0 || turn == 180 || turn == -180;
}

bool driveTrafficCar::sidesAreClear(const vec3& front) const {
    const vec3 back = front - object().forward() * (2 * noseLength);
    for (const vec3& from : {front, back})
        for (float side : {1.0f, -1.0f})
            if (look(from, object().right() * side, 5)) return false;
    return true;
}

Routine driveTrafficCar::switchLane() {
    canSwitchLane_ = false;
    laneDirection_ = -laneDirection_;
    co_await platform::seconds(2);
    canSwitchLane_ = true;
}

Routine driveTrafficCar::horn() {
    canHorn_ = false;
    playSoundAt(object(), "carHorn");
    co_await platform::seconds(3);
    canHorn_ = true;
}

void driveTrafficCar::onContact(const Contact& contact) {
    const bool isTraffic = contact.otherObject.hasTag("trafficParent");
    if (canCheckCollide_ && isTraffic && driveAsTraf && !characterInCar) release();
}

}  // namespace game
