#include "vehicles/laneDriver.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <span>

#include "core/layers.h"
#include "core/run.h"
#include "platform/network/networkView.h"
#include "platform/physics/physics.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"
#include "world/cells.h"
#include "world/generation/startPosition.h"

namespace game {

using platform::layerBit;
using platform::RayHit;
using platform::Triggers;

namespace {

constexpr float noseLength = 1.8f;  // units
constexpr float closeUp = 5;        // units within which it brakes
constexpr float queueLength = 20;   // units: who stands so near to a light may wait for it

constexpr platform::LayerMask onTheRoad = platform::seenLayers & ~(vehicleBoxes | layerBit(stoplicht));

}  // namespace

/// It stays where it is, but its wheels slide, or it would stand like a wall before whoever pushes it.
void laneDriver::hitByPlayer() {
    stopTheCar = true;
    if (physics && platform::isMine(object())) physics->tireFriction = 0.15f;
}

void laneDriver::keepTo(Lane lane, float time) {
    lane_ = lane;
    laneKeptUntil_ = engine().clock.now() + time;
}

void laneDriver::changeLane() {
    if (engine().clock.now() >= laneKeptUntil_) keepTo(lane_ == leftLane ? rightLane : leftLane, 2);
}

void laneDriver::followLane(const LaneManner& manner, bool waits) {
    const bool stands = waits || mustBrake_, rolls = glm::length(body->velocity()) >= manner.cruisingSpeed;
    physics->throttleInput = stands || rolls ? 0 : 1;
    physics->brakeInput = stands ? 1 : 0;
    physics->handbrakeInput = 0;
    chooseTarget(manner);
    if (!isParked) lookAround(manner);
    physics->steerInput = steer_;
    getFree(manner, waits);
}

/// It must not circle around a target that it slipped past, nor drive on when that lies behind it.
void laneDriver::chooseTarget(const LaneManner& manner) {
    if (!map_) map_ = find<Grid>("gridManager");
    const vec3 way = currentTarget - object().position();
    const bool isPast = glm::length(way) < 12 && glm::dot(way, object().forward()) < 0;
    if (map_ && (isPast || isNear(object(), currentTarget)))
        headFor(nextRoadTarget(*map_, roadTarget(), lane_ == leftLane, engine().random));

    const float toTheRight = -manner.offset * static_cast<float>(lane_);
    steer_ = bearingTo(object(), currentTarget, toTheRight);
    const bool isBehind = object().toLocal(currentTarget + object().right() * toTheRight).z < 0;
    if (isBehind) steer_ = steer_ < 0 ? -1 : 1;
}

// --- what it sees

/// What is near it must notice at once; on a free road it looks ahead only now and then.
void laneDriver::lookAround(const LaneManner& manner) {
    if (engine().clock.now() >= nextLook_) lookAhead(manner);
    constexpr float cos30 = 0.866f, sin30 = 0.5f;
    const vec3 ahead = object().forward(), right = object().right();
    const vec3 front = eye(noseLength), middle = eye(0), back = eye(-noseLength);
    const platform::Physics::Ray rays[] = {{middle, ahead * cos30 - right * sin30, 3},
                                           {middle, ahead * cos30 + right * sin30, 3},
                                           {front, -right, 1},
                                           {front, right, 1},
                                           {back, -right, 1},
                                           {back, right, 1}};
    RayHit hits[std::size(rays)];
    const size_t count = manner.isCareful ? 6 : 4;  // the others don't mind who is beside their tail
    engine().physics.raycast(std::span(rays, count), hits, onTheRoad, Triggers::hidden, &object());
    const auto isTraffic = [](const RayHit& hit) { return hit.hasTag("traffic"); };
    if (isTraffic(hits[0])) steer_ = 0.1f;
    if (isTraffic(hits[1])) steer_ = -0.1f;
    if (std::any_of(hits + 2, std::end(hits), isTraffic)) changeLane();
}

void laneDriver::lookAhead(const LaneManner& manner) {
    constexpr float sight = 10;  // units
    mustBrake_ = manner.isCareful && seesWater();
    const RayHit hit = look(eye(noseLength), object().forward(), sight);
    const RayHit light = lightAhead(hit ? hit.distance : sight);
    if (!hit && !light) nextLook_ = engine().clock.now() + 0.1;
    if (light) {
        const SceneObject* post = light.collider->object().parent();
        const bool facesThisRoad = light.hasTag("stoplicht") && post && post->localScale().x == -1;
        mustBrake_ |= light.distance < closeUp && facesThisRoad && !manner.isReckless && !hasGreen();
        return;
    }
    if (!hit) return;
    SceneObject& other = *hit.object();
    mustBrake_ |= givesWayTo(other);
    if (!hit.hasTag("traffic") && !hit.hasTag("vehicleCollider")) return;
    if (!manner.isReckless && hit.distance < closeUp) {
        mustBrake_ = true;
        return;
    }
    const auto* otherBody = other.get<platform::RigidBody>();
    const float otherSpeed = otherBody ? glm::length(otherBody->velocity()) : 0;
    const bool isSlower = otherSpeed < glm::length(body->velocity());
    if (isSlower && (manner.isReckless || !lightAhead(queueLength)) && sidesAreClear()) changeLane();
}

bool laneDriver::seesWater() const {
    constexpr float creeping = 3;  // units/s; a railing behind it would hold it at the water for good
    const bool turnsAway = std::abs(steer_) > 0.15f && glm::length(body->velocity()) < creeping;
    const RayHit below =
        engine().physics.raycast(eye(noseLength + 6), -object().up(), 10, onTheRoad, Triggers::seen, &object());
    return !turnsAway && below.hasTag("water");
}

bool laneDriver::hasGreen() const {
    return !manager() || (currentDirection - manager()->allowedDirection) % 180 == 0;
}

vec3 laneDriver::eye(float ahead) const {
    return object().position() + vec3(0, 0.75f, 0) + object().forward() * ahead;
}

RayHit laneDriver::look(const vec3& from, const vec3& direction, float length) const {
    return engine().physics.raycast(from, direction, length, onTheRoad, Triggers::hidden, &object());
}

RayHit laneDriver::lightAhead(float length) const {
    return engine().physics.raycast(eye(noseLength), object().forward(), length, layerBit(stoplicht), Triggers::seen,
                                    &object());
}

bool laneDriver::sidesAreClear() const {
    for (float end : {noseLength, -noseLength})
        for (float side : {1.0f, -1.0f})
            if (look(eye(end), object().right() * side, 5)) return false;
    return true;
}

// --- jams

/// Caught on something, or behind a wreck, it backs out after a while and tries the other lane.
void laneDriver::getFree(const LaneManner& manner, bool waits) {
    if (waits || (mustBrake_ && !hasGreen() && lightAhead(queueLength))) return forgetStandstill();
    checkStandstill(mustBrake_ ? 5 : 2);
    if (!backsOut()) return;
    changeLane();
    if (manner.isCareful) returnToRoad();
    physics->throttleInput = -1;
    physics->brakeInput = 0;
    const bool isStraight = std::abs(steer_) < 0.3f;  // then its nose has to point to the other lane
    physics->steerInput = isStraight ? static_cast<float>(lane_) : -steer_;
}

/// From a yard that it was pushed into it takes the shortest way out: its old one may lead through a house.
void laneDriver::returnToRoad() {
    const Cell here = cellAt(object().position());
    if (!map_ || map_->wegMatrix(here.i, here.j)) return;
    const Cell road = map_->getNearesRoadPosition(here, 1);
    headFor({road, RoadHeading::ofYaw(checkPlayerOrientation(*map_, road.i, road.j))});
}

}  // namespace game
