/*
 * Drives one police vehicle frame by frame, whether its crew, a road block or the player has it.
 * onFrame picks the case; for a crew it first sees whether the car may go back to its pool, then
 * driveCop takes a snapshot of the target, and the later steps refine the same physics inputs and
 * newSteer_. That makes the order matter: throttle and brake come first, steering may lower or
 * override them, and the steering input is written last. Enabling resets flags, timers and grip,
 * as cars are used again.
 */
#include "police/driveCopCar.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "police/copsManager.h"
#include "police/policeUnits.h"
#include "police/unitPlaces.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"

namespace game {

namespace {

constexpr float releaseDistance = 45, closeDistance = 12;  // units
constexpr float meetsAhead = 3, aimsAhead = 4;             // units ahead of its target
constexpr float rammingGrip = 3;                           // tyre friction

}  // namespace

void driveCopCar::onCreate() {
    carController::onCreate();
    visibleBody_ = object().getInChildren<platform::MeshRenderer>();
}

void driveCopCar::onEnable() {
    police_ = find<copsManager>("copsManager");
    map_ = find<Grid>("gridManager");
    // A change of side or an end of slipping still pending from its last use would otherwise
    // strike in the new chase.
    cancelDelayed();
    stopTurn();  // it may have gone to its pool while its last driver backed out
    stopTheCar = characterInCar = driveAway = false;
    copInCar = !roadBlockItem;
    canRam_ = canSetTempHandling_ = true;
    side_ = -1;
    sideAmount_ = engine().random.range(-2, 3);
    visibleCounter_ = surroundTimer_ = standsFor_ = 0;
    if (body) body->drag = 0, body->angularDrag = 2;
    if (!physics || !unit) return;
    physics->tireFriction = unit->driving.tireFriction;
    physics->maxDriveForce = unit->driving.copMotorForce;
    physics->handlingBias = unit->driving.copHandlingBias;
    physics->maxDriveSlip = copDriveSlip;
    physics->steeringLimit = true;
}

void driveCopCar::onFrame() {
    if (characterInCar) return stopTheCar || isRunOver() ? stand() : driveByHand();
    if (roadBlockItem) return sink();
    const SceneObject* player = manager() ? manager()->controlled() : nullptr;
    if (!player || !physics || release(*player)) return;
    if (!copInCar) openDoors();
    if (copInCar && !stopTheCar && police_) return driveCop();
    brake(1);
}

/// A car of a road block that was shoved into the water is gone.
void driveCopCar::sink() {
    constexpr float lowest = -5;  // units
    if (object().position().y < lowest) object().setActive(false);
}

/// Who waits behind a river can't, and would only keep others from coming.
bool driveCopCar::canCome() const {
    const auto* places = police_ ? police_->get<unitPlaces>() : nullptr;
    return copInCar && (!places || places->leadsToPlayer(object().position()));
}

/// Nobody sees how it goes back to its pool.
bool driveCopCar::release(const SceneObject& player) {
    constexpr float patience = 3;  // s without its crew or a way to the player
    const bool isSeen = visibleBody_ && visibleBody_->isSeen();
    visibleCounter_ = isSeen || canCome() ? 0 : visibleCounter_ + engine().clock.frameTime();
    const bool isLeft = glm::distance(player.position(), object().position()) > releaseDistance;
    // Seen, it stays whatever the distance. Unseen, it leaves at once beyond 45 units, and nearer
    // only when the timer has passed 3 s: without its crew it waits at 20 units, but not at 50.
    if (isSeen || (!isLeft && visibleCounter_ <= patience)) return false;
    object().setActive(false);
    return true;
}

// --- the chase

/// So far away that it is released on its way there.
vec3 driveCopCar::awayPoint() {
    platform::Random& random = engine().random;
    const auto far = [&] { return static_cast<float>(random.range(500, 1000) * (random.range(0, 2) ? 1 : -1)); };
    // Chosen once and kept, so the car doesn't head elsewhere each frame. Both axes are off by at
    // least 500 units, so the point lies over 700 away, well past releaseDistance.
    if (!away_) away_ = object().position() + vec3(far(), 0, far());
    return *away_;
}

driveCopCar::Target driveCopCar::target() {
    Target seen{.prey = driveAway ? nullptr : police_->hunted()};
    seen.position = seen.prey ? seen.prey->position() : awayPoint();
    if (seen.prey) seen.ahead = seen.prey->forward();
    // Measured to a point 3 units ahead of the target, so limits on seen.distance don't mean the
    // gap between the two.
    seen.distance = glm::distance(seen.position + seen.ahead * meetsAhead, object().position());
    if (const auto* other = seen.prey ? seen.prey->get<platform::RigidBody>() : nullptr)
        seen.surplus = std::max(glm::length(body->velocity()) - glm::length(other->velocity()), 0.0f);
    return seen;
}

void driveCopCar::driveCop() {
    const Target seen = target();
    const bool isThere = hasCaught(seen), waits = isThere && needToStop();
    if (isThere) surround();
    physics->handbrakeInput = 0;
    // surround may just have let the crew out, so copInCar is tested again although onFrame did
    // so. Backing out goes before waiting.
    if (!copInCar || (waits && !backsOut())) {
        brake(1);
    } else if (backsOut()) {
        physics->throttleInput = -1;
        physics->brakeInput = 0;
    } else {
        chase(seen);
    }
    steerAt(seen);
    sensor();
    stayDry();
    // In reverse the wheels swing the car the other way, so the sign is flipped.
    physics->steerInput = std::clamp(backsOut() ? -newSteer_ : newSteer_, -1.0f, 1.0f);
}

void driveCopCar::brake(float force) {
    physics->throttleInput = 0;
    physics->brakeInput = force;
}

void driveCopCar::chase(const Target& seen) {
    constexpr float ahead = 40, muchFaster = 10;  // degrees, units/s
    const auto& driving = unit->driving;
    const bool isOnFoot = seen.prey && seen.prey->hasTag("mainCharacter");
    const float off = platform::angleBetween(object().angles().y, platform::yawOf(seen.position - object().position()));
    // Facing him within 40 degrees, 30 units give 30/40 = 0.75 and 10 units 0.5, so it eases off
    // as it nears. Facing elsewhere, 20 units give only 5/20 = 0.25.
    float gas = std::abs(off) < ahead ? seen.distance / (seen.distance + 10) : 5 / seen.distance;
    if (unit->copType != "police") gas += 0.1f;
    if (seen.surplus > muchFaster && !isOnFoot) gas = 0;
    physics->throttleInput = gas;
    physics->brakeInput = 0;
    if (canSetTempHandling_)
        physics->handlingBias = std::clamp(gas * driving.copHandlingBias, 0.5f, driving.maxHandlingBias);
    closeIn(seen);
    watchStandstill(seen.distance);
}

/// Beside its target it keeps to one side, and the stronger forces ram him.
void driveCopCar::closeIn(const Target& seen) {
    const auto& driving = unit->driving;
    const bool isClose = seen.distance < closeDistance, rams = unit->copType != "police" && unit->copType != "swat";
    const float reach = seen.surplus > 15 ? 2.5f : 4 - seen.surplus / 10;  // units
    if (canRam_ && rams && glm::distance(seen.position, object().position()) < reach) ram();
    if (driving.arrestPower > 0) physics->maxDriveForce = isClose ? driving.arrestPower : driving.copMotorForce;
    // Up close 0 becomes -1 or 1 at random, and -2 and 2 shrink to -1 and 1, so steerAt then aims
    // 2 units to one side.
    if (isClose) sideAmount_ = sideAmount_ == 0 ? engine().random.range(0, 2) * 2 - 1 : std::clamp(sideAmount_, -1, 1);
}

/// Aims beside its target and a little ahead of him. Who has passed him turns round as sharply as it can.
void driveCopCar::steerAt(const Target& seen) {
    constexpr float fastTurn = 13, fastCorner = 10, near = 4;  // units/s, units/s, units
    const vec3 place = object().position();
    const float speed = physics->speed();
    const vec3 aim =
        seen.position + seen.ahead * aimsAhead + object().right() * static_cast<float>(2 * sideAmount_ * side_);
    const vec3 way = object().toLocal(aim);
    // Sine of the angle to the aim: 3 units right and 4 ahead give 0.6. The floor of 0.01 avoids a
    // division by zero right on the aim.
    newSteer_ = way.x / std::max(glm::length(way), 0.01f);
    const bool isBehind = glm::dot(aim + seen.ahead * 5.0f - place, object().forward()) < 0;
    if (isBehind && glm::distance(seen.position, place) >= near) {
        if (backsOut()) return;
        physics->throttleInput *= 0.5f;
        if (speed > fastTurn) {
            brake(1);
            // Flipped before the line below makes it full lock: at 15 units/s -0.3 becomes 0.3 and
            // then 1, while at 10 units/s it becomes -1.
            newSteer_ = -newSteer_;
        }
        newSteer_ = newSteer_ < 0 ? -1.0f : 1.0f;
        return;
    }
    if (glm::distance(aim, place) < near && !(canRam_ && unit->driving.arrestPower > 0)) newSteer_ /= 10;
    if (speed > fastCorner && seen.distance > 6 && newSteer_ > 0.2f) physics->brakeInput = newSteer_;
}

/// Whoever doesn't get on backs out for a second.
void driveCopCar::watchStandstill(float distance) {
    constexpr float slow = 3, patience = 1;  // units/s, s
    const bool stands = distance > 6 && std::abs(physics->speed()) < slow;
    standsFor_ = stands ? standsFor_ + engine().clock.frameTime() : 0;
    if (standsFor_ <= patience) return;
    standsFor_ = 0;
    backOut();
}

/// Swerves into its target.
void driveCopCar::ram() {
    canRam_ = false;
    side_ = -side_;
    physics->tireFriction = rammingGrip;
    // The second flip brings side_ back, from -1 to 1 to -1. canRam_ stays false for a full
    // second, so no new ram starts between the two flips.
    delay(&driveCopCar::switchSide, 0.5f);
    delay(&driveCopCar::resetRam, 1);
}

void driveCopCar::resetRam() {
    canRam_ = true;
    // While the end of a slip is pending, the grip is left to it; otherwise the end of a ram would
    // cut the slip short.
    if (!isDelayed(&driveCopCar::endSlip)) endSlip();
}

void driveCopCar::makeSlip() {
    if (!physics) return;
    constexpr float lasts = 2;  // s after the last drop
    physics->tireFriction = 0;
    // Each drop starts the 2 s again: drops at 0 and 1.5 s give the grip back at 3.5 s.
    cancelDelayed(&driveCopCar::endSlip);
    delay(&driveCopCar::endSlip, lasts);
}

void driveCopCar::endSlip() {
    physics->tireFriction = unit ? unit->driving.tireFriction : tireFrictionSet;
}

}  // namespace game
