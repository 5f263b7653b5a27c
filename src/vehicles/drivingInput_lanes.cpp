#include <cmath>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "core/run.h"
#include "platform/physics/physics.h"
#include "vehicles/drivingInput.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"
#include "world/cells.h"
#include "world/generation/startPosition.h"
#include "world/roadHeading.h"

namespace game {

namespace {

using platform::layerBit;
using platform::LayerMask;
using platform::RayHit;

constexpr float cruisingSpeed = 11;  ///< units/s
constexpr float slidingSpeed = 8;    ///< units/s of a drift car, or it would slide in circles around its target
constexpr float laneOffset = 1.5f;   ///< units beside the middle of a cell
constexpr float noseLength = 1.8f;   ///< units
constexpr float closeUp = 5;         ///< units within which it brakes
constexpr LayerMask sight = platform::seenLayers & ~vehicleBoxes;
constexpr LayerMask sightThroughCars =
    platform::seenLayers & ~(layerBit(traffic) | layerBit(trafficRayTarget) | layerBit(trafficParent));

}  // namespace

/// One frame of driving by itself: along the road's cells, in one of its two lanes.
void drivingInput::driveAsTrafficCar() {
    const float fastest = isDrift ? slidingSpeed : cruisingSpeed;
    physics->throttleInput = !mustBrake_ && glm::length(body->velocity()) < fastest ? 1 : 0;
    physics->brakeInput = mustBrake_ ? 1 : 0;
    physics->handbrakeInput = 0;
    if (gridManager_ && isReached(object(), currentTarget))
        headFor(nextRoadTarget(*gridManager_, roadTarget(), laneDirection_ == 1, engine().random));
    newSteer_ = steeringTo(object(), currentTarget, -laneOffset * static_cast<float>(laneDirection_));
    sensor();
    physics->steerInput = newSteer_;
    getFree();
}

/// Pushed into a corner, or behind a wreck, it backs out and tries the other lane.
void drivingInput::getFree() {
    constexpr float patience = 5;  // s behind something that stands
    if (mustBrake_ && waitsAtRed())
        forgetStandstill();
    else
        checkStandstill(mustBrake_ ? patience : reverseTime);
    if (!backsOut()) return;
    physics->throttleInput = -1;
    physics->brakeInput = 0;
    if (canSwitchLane_) run(switchLane());
    returnToRoad();
    const bool isStraight = std::abs(newSteer_) < 0.3f;  // then its nose has to point to the other lane
    physics->steerInput = isStraight ? static_cast<float>(laneDirection_) : -newSteer_;
}

/// From a yard that it was pushed into it takes the shortest way out: its old one may lead through a house.
void drivingInput::returnToRoad() {
    const Cell here = cellAt(object().position());
    if (!gridManager_ || gridManager_->wegMatrix(here.i, here.j)) return;
    const auto [i, j] = gridManager_->getNearesRoadPosition(here.i, here.j, 1);
    headFor({{i, j}, {checkPlayerOrientation(*gridManager_, i, j) + 180}});
}

bool drivingInput::hasGreen() const {
    return !manager() || (currentDirection - manager()->allowedDirection) % 180 == 0;
}

/// Also behind others who wait there.
bool drivingInput::waitsAtRed() const {
    const vec3 front = object().position() + vec3(0, 0.75f, 0) + object().forward() * noseLength;
    return !hasGreen() && engine().physics.raycast(front, object().forward(), 20, layerBit(stoplicht),
                                                   platform::Triggers::seen, &object());
}

/// Looks out for water, cars and lights, and brakes, gives way or changes lane.
void drivingInput::sensor() {
    mustBrake_ = false;
    const vec3 forward = object().forward(), right = object().right();
    const vec3 middle = object().position() + vec3(0, 0.75f, 0);
    const vec3 front = middle + forward * noseLength, back = middle - forward * noseLength;
    const auto look = [&](const vec3& from, const vec3& way, float length, LayerMask layers = sight) {
        return engine().physics.raycast(from, way, length, layers, platform::Triggers::seen, &object());
    };
    const auto isFree = [&](const vec3& from) { return !look(from, right, 5) && !look(from, -right, 5); };
    const auto changeLane = [&] {
        if (canSwitchLane_) run(switchLane());
    };

    constexpr float creeping = 3;  // units/s; a railing behind it would hold it at the water for good
    const bool turnsAway = std::abs(newSteer_) > 0.15f && glm::length(body->velocity()) < creeping;
    if (!turnsAway && look(front + forward * 6.0f, -object().up(), 10).hasTag("water")) mustBrake_ = true;
    if (const RayHit hit = look(front, forward, 10)) {
        const SceneObject& other = *hit.object();
        const bool isClose = glm::distance(other.position(), front) < closeUp;
        if (hit.hasTag("traffic") || hit.hasTag("vehicleCollider")) {
            const auto* otherBody = other.get<platform::RigidBody>();
            const float speed = otherBody ? glm::length(otherBody->velocity()) : 0;
            if (isClose)
                mustBrake_ = true;
            else if (!look(front, forward, 20, sightThroughCars).hasTag("stoplicht") && canSwitchLane_ &&
                     speed < glm::length(body->velocity()) && isFree(front) && isFree(back))
                changeLane();
        } else if (hit.hasTag("stoplicht") && isClose) {
            const SceneObject* light = hit.collider->object().parent();
            if (light && light->localScale().x == -1 && !hasGreen()) mustBrake_ = true;
        }
    }
    constexpr float cos30 = 0.866f, sin30 = 0.5f;
    if (look(middle, forward * cos30 - right * sin30, 3).hasTag("traffic")) newSteer_ = 0.1f;
    if (look(middle, forward * cos30 + right * sin30, 3).hasTag("traffic")) newSteer_ = -0.1f;
    for (const vec3& from : {front, back})
        for (const vec3& side : {-right, right})
            if (look(from, side, 1).hasTag("traffic")) changeLane();
}

Routine drivingInput::switchLane() {
    canSwitchLane_ = false;
    laneDirection_ = -laneDirection_;
    co_await seconds(2);
    canSwitchLane_ = true;
}

}  // namespace game
