/*
 * Finds the direction a pedestrian walks in and leaves it in newSteer_, which his frame turns into
 * rotation. On sidewalks he steers to a target one cell ahead, shifted sideways by sideAmount_,
 * and picks the next cell on arrival. On open land he drifts at random, and obstacles, water and
 * roads overrule the drift. The list of feared vehicles is kept here too and decides whether he
 * runs.
 */
#include <algorithm>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "platform/physics/physics.h"
#include "traffic/peasantInput.h"
#include "vehicles/healthManager.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/cells.h"

/// Where a pedestrian goes: along the sidewalks, or across the land.
namespace game {

using platform::layerBit;

// --- sidewalks

void peasantInput::checkIfInverse() {
    // Needs the target that was set before he was switched on.
    const Cell toRight = roadTarget().cell + RoadHeading{currentDirection}.right().ahead();
    inverse_ = grid_ && grid_->wegMatrix(toRight.i, toRight.j);
}

void peasantInput::goToSideAmount() {
    auto& random = engine().random;
    sideAmount_ = inverse_ ? random.range(-0.9f, -0.5f) : random.range(1.6f, 2.0f);
    // Calls itself again without end, so onEnable cancels the old chain before it starts another.
    delay(&peasantInput::goToSideAmount, random.range(2.0f, 3.0f));
}

bool peasantInput::isSidewalk(Cell cell) const {
    // Expects a grid; followSidewalk makes sure of it.
    return grid_->sidewalkMatrix(cell.i, cell.j) || grid_->gebied(cell.i, cell.j) == Area::park;
}

void peasantInput::followSidewalk() {
    if (!grid_) return;
    if (isNear(object(), currentTarget)) headFor(nextTarget());
    newSteer_ = bearingTo(object(), currentTarget, sideAmount_);
}

/// Straight on or around a corner. Where the sidewalk ends, he leaves it.
RoadTarget peasantInput::nextTarget() {
    const RoadTarget from = roadTarget();
    const RoadHeading ahead = from.heading, left = ahead.left(), right = ahead.right();
    const auto isOpen = [&](RoadHeading way) { return isSidewalk(from.cell + way.ahead()); };
    const bool canLeft = isOpen(left), canRight = isOpen(right), canStraight = isOpen(ahead);
    const bool prefersLeft = laneDirection == 1;
    const RoadHeading own = prefersLeft ? left : right;
    const bool canOwn = prefersLeft ? canLeft : canRight;
    const auto isLikely = [this] { return engine().random.range(0, 100) <= 50; };

    RoadHeading way = ahead;
    // Counts the open ways; turning back isn't among them.
    switch (canLeft + canRight + canStraight) {
        case 1:
            way = canLeft ? left : canRight ? right : ahead;
            break;
        case 2:
            // Without straight on, left and right are both open and he takes his preferred one.
            // With it, he turns about half the time if his own side is open, and never to the
            // other.
            if (!canStraight || (canOwn && !isLikely())) way = own;
            break;
        // All three ways are open, or none.
        default:
            if (isLikely()) way = own;
    }
    return {from.cell + way.ahead(), way};
}

// --- open land

void peasantInput::stroll() {
    const double now = engine().clock.now();
    auto& random = engine().random;
    if (now > nextSteer_) {
        nextSteer_ = now + 2;
        // About one draw in five gives a curve, the others straight on; 0.5 held for 2 s makes 100
        // degrees.
        newSteer_ = random.range(0, 100) < 20 ? random.range(-1.0f, 1.0f) : 0;
    }
    // Comes after the draw, so that avoiding wins over it.
    sensorAvoid();
}

/// Around what stands in his way, and away from water and main roads.
void peasantInput::sensorAvoid() {
    constexpr float step = 2;  // units
    if (const float side = wayAround(0)) newSteer_ = side;
    if (!grid_) return;
    const Cell next = cellAt(object().position() + object().forward() * step);
    // Overrules the way around an obstacle; water sends him left, a road right.
    if (!isDryLand(*grid_, next.i, next.j))
        newSteer_ = -1;
    else if (grid_->wegMatrix(next.i, next.j))
        newSteer_ = 1;
}

// --- vehicles

/// From each that comes near, until all of them are far.
bool peasantInput::fearsVehicles() {
    // Two distances keep him from wavering: a vehicle 10 units off doesn't scare him, but one that
    // came within 3 still does.
    constexpr float near = 3, far = 15;  // units
    const vec3 place = object().position();
    for (const Collider* part : engine().physics.overlapSphere(place, near, vehicleBoxes & ~layerBit(carSelect))) {
        SceneObject& vehicle = part->bodyObject();
        // Several parts may belong to one vehicle, which is listed once.
        const bool isKnown = std::ranges::any_of(vehicleList_, [&](const auto& one) { return one.get() == &vehicle; });
        if (!isKnown && vehicle.get<healthManager>()) vehicleList_.emplace_back(vehicle);
    }
    std::erase_if(vehicleList_, [&](const Ref<SceneObject>& vehicle) {
        // The empty reference is tested first, since the rest looks into the vehicle.
        return !vehicle || !vehicle->isActive() || glm::distance(vehicle->position(), place) > far;
    });
    return !vehicleList_.empty();
}

}  // namespace game
