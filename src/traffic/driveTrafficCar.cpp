#include "traffic/driveTrafficCar.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/activities.h"
#include "core/layers.h"
#include "core/run.h"
#include "platform/render/meshRenderer.h"
#include "services/sounds.h"
#include "traffic/setupTrafficCar.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float awakeDistance = 38;    // units from the player; unseen cars farther off are frozen
constexpr float releaseDistance = 80;  // units
constexpr float callDistance = 5;      // units from the player's vehicle ahead

}  // namespace

void driveTrafficCar::onEnable() {
    visibleBody_ = object().getInChildren<platform::MeshRenderer>();
    enabledTime_ = engine().clock.now();
    steppingIn = hitMainChar = characterInCar = false;
    if (body) body->drag = 0, body->angularDrag = 2;
    cancelDelayed();
    stopTurn();  // it may have gone to its pool while it backed out
    stopTheCar = isGolfKart;
    if (!isGolfKart) beginTraffic();
}

void driveTrafficCar::beginTraffic() {
    keepTo(rightLane, 1);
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
    if (!awake && canCheckCollide_ && standsInAnother()) return release();
    if (body && body->isKinematic() == awake) {
        if (!awake) lastVelocity_ = body->velocity();
        body->setKinematic(!awake);
        if (awake) body->setVelocity(lastVelocity_);
        forgetStandstill();
    }
    if (awake) driveAsTrafficCar();
}

/// A road that is laid again gets new cars where some of the last time may still wait. Frozen ones feel no contact, and
/// would throw each other into the air when they wake.
bool driveTrafficCar::standsInAnother() const {
    const vec3 middle = object().position() + vec3(0, 0.8f, 0);
    const auto parts = engine().physics.overlapSphere(middle, 0.8f, platform::layerBit(trafficParent));
    return std::ranges::any_of(parts, [&](const auto* part) { return &part->object() != &object(); });
}

void driveTrafficCar::standStill() {
    if (!physics) return;
    physics->throttleInput = 0;
    physics->brakeInput = 1;
}

/// Where nobody looks, whoever is stuck is simply gone.
void driveTrafficCar::driveAsTrafficCar() {
    if (!physics || !body) return;
    if (stopTheCar) return standStill();
    followLane({.isReckless = isVluchtAuto}, isParked || steppingIn || hitMainChar);
    if (backsOut() && !isSeen() && !isVluchtAuto) release();
}

/// The player is given way from afar, and is told when he is close.
bool driveTrafficCar::givesWayTo(SceneObject& vehicle) {
    const auto* health = vehicle.root().get<healthManager>();
    if (!manager() || !manager()->isGameStarted || !health || !health->currentMainCar) return false;
    const double now = engine().clock.now();
    if (now >= nextCall_ && glm::distance(vehicle.position(), object().position()) < callDistance) {
        nextCall_ = now + 3;
        playSoundAt(object(), "carHorn");
    }
    return true;
}

/// Cars that were placed into each other go, but none that has come into view already.
void driveTrafficCar::onContact(const Contact& contact) {
    const bool isTraffic = contact.otherObject.hasTag("trafficParent");
    if (canCheckCollide_ && isTraffic && driveAsTraf && !characterInCar && !isSeen()) release();
}

}  // namespace game
