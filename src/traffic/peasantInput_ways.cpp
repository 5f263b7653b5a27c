#include <algorithm>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "platform/animation/animator.h"
#include "platform/physics/physics.h"
#include "traffic/peasantInput.h"
#include "traffic/peasantManager.h"
#include "vehicles/healthManager.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/cells.h"

/// Where a pedestrian goes: along the sidewalks, or across the land.
namespace game {

using platform::layerBit;

namespace {

/// Whether a vehicle is on the move within some units.
SceneObject* movingVehicle(Engine& engine, const vec3& place, float radius) {
    constexpr float stands = 1;  // units/s
    for (const Collider* part : engine.physics.overlapSphere(place, radius, vehicleBoxes & ~layerBit(carSelect))) {
        SceneObject& vehicle = part->bodyObject();
        const auto* body = vehicle.get<platform::RigidBody>();
        if (body && glm::length(body->velocity()) > stands && vehicle.get<healthManager>()) return &vehicle;
    }
    return nullptr;
}

}  // namespace

void peasantInput::chooseWay() {
    lookAround();
    if (isResting()) {
        newSteer_ = steeringTo(object(), restsTowards_, 0);
    } else if (randomWalk) {
        stroll();
    } else {
        followSidewalk();
    }
}

// --- sidewalks

void peasantInput::checkIfInverse() {
    const Cell toRight = roadTarget().cell + RoadHeading{currentDirection}.right().ahead();
    inverse = grid_ && grid_->wegMatrix(toRight.i, toRight.j);
}

void peasantInput::goToSideAmount() {
    auto& random = engine().random;
    sideAmount_ = inverse ? random.range(-0.9f, -0.5f) : random.range(1.6f, 2.0f);
    delay(&peasantInput::goToSideAmount, random.range(2.0f, 3.0f));
}

bool peasantInput::isSidewalk(Cell cell) const {
    const auto [i, j] = cell;
    return (grid_->sidewalkMatrix(i, j) || grid_->gebied(i, j) == Area::park) && isDryLand(*grid_, i, j);
}

void peasantInput::followSidewalk() {
    if (!grid_) return;
    if (isReached(object(), currentTarget) && !waitsAtKerb()) {
        headFor(nextTarget());
        checkIfInverse();
        if (inverse == (sideAmount_ > 0)) {
            cancelDelayed(&peasantInput::goToSideAmount);
            goToSideAmount();
        }
    }
    newSteer_ = steeringTo(object(), currentTarget, sideAmount_);
}

/// Straight on or around a corner; where the sidewalk ends, he turns round.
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
    switch (canLeft + canRight + canStraight) {
        case 0:
            way = ahead.back();
            break;
        case 1:
            way = canLeft ? left : canRight ? right : ahead;
            break;
        case 2:
            if (!canStraight || (canOwn && !isLikely())) way = own;
            break;
        default:
            if (isLikely()) way = own;
    }
    return {from.cell + way.ahead(), way};
}

/// Who has left his car runs to the nearest sidewalk and along it; where there is none, across the land.
void peasantInput::fleeFromRoad() {
    if (!grid_) return;
    constexpr int reach = 3;  // cells
    const Cell here = cellAt(object().position());
    const int heading = static_cast<int>(std::lround(object().angles().y / 90) + 2) % 4 * 90;
    float nearest = INFINITY;
    for (int i = here.i - reach; i <= here.i + reach; ++i)
        for (int j = here.j - reach; j <= here.j + reach; ++j) {
            const vec3 place(cellSize * i, 0, cellSize * j);
            const float distance = glm::distance(place, object().position());
            if (distance >= nearest || grid_->wegMatrix(i, j) || !isSidewalk({i, j})) continue;
            nearest = distance;
            headFor({{i, j}, {heading}});
        }
    randomWalk = nearest == INFINITY;
}

// --- open land

void peasantInput::stroll() {
    const double now = engine().clock.now();
    auto& random = engine().random;
    if (now > nextSteer_) {
        nextSteer_ = now + 2;
        newSteer_ = random.range(0, 100) < 20 ? random.range(-1.0f, 1.0f) : 0;
    }
    sensorAvoid();
}

/// Who has come for the beach or the fair stays there.
bool peasantInput::isOwnGround(Cell cell) const {
    if (!isDryLand(*grid_, cell.i, cell.j)) return false;
    return crowd < Crowd::nobody || peasantManager::crowdAt(*grid_, cell.i, cell.j) == crowd;
}

/// Around what stands in his way, and away from water and main roads.
void peasantInput::sensorAvoid() {
    constexpr float sight = 4, step = 2;  // units
    const vec3 eye = object().position() + vec3(0, 0.5f, 0), ahead = object().forward(), right = object().right();
    const auto free = [&](const vec3& from) {
        const auto hit = engine().physics.raycast(from, ahead, sight, platform::seenLayers & ~layerBit(stoplicht),
                                                  platform::Triggers::hidden, &object());
        return hit ? hit.distance : sight;
    };
    if (free(eye) < sight) newSteer_ = free(eye - right) < free(eye + right) ? 1 : -1;
    if (!grid_) return;
    const Cell next = cellAt(object().position() + ahead * step);
    if (!isOwnGround(next))
        newSteer_ = -1;
    else if (grid_->wegMatrix(next.i, next.j))
        newSteer_ = 1;
}

// --- what happens around him

/// Once a second: who gets nowhere turns round, and who meets somebody may stop for a chat.
void peasantInput::lookAround() {
    const double now = engine().clock.now();
    if (now < nextLook_) return;
    nextLook_ = now + 1;
    fearVehicles();
    if (!isResting() && !getsOn()) turnRound();
    lastPlace_ = object().position();
    if (!isRunning && !isResting() && now > nextTalk_) talkToNeighbour();
}

bool peasantInput::getsOn() {
    return glm::distance(lastPlace_, object().position()) > 0.3f * speed_;
}

void peasantInput::turnRound() {
    object().setRotation(platform::yawRotation(object().angles().y + 180));
    const RoadTarget from = roadTarget();
    const RoadHeading back = from.heading.back();
    headFor({from.cell + back.ahead(), back});
    checkIfInverse();
}

/// He runs while a vehicle drives where he walks.
void peasantInput::fearVehicles() {
    constexpr float near = 3, far = 15;  // units
    if (!feared_) {
        feared_ = movingVehicle(engine(), object().position(), near);
        if (feared_) goRun();
    } else if (glm::distance(feared_->position(), object().position()) > far) {
        feared_ = nullptr;
    }
}

/// Nobody steps onto a crossing before a car.
bool peasantInput::waitsAtKerb() {
    const Cell here = cellAt(object().position()), next = roadTarget().cell + RoadHeading{currentDirection}.ahead();
    const bool isRoadAhead = !grid_->wegMatrix(here.i, here.j) && grid_->wegMatrix(next.i, next.j);
    if (isRunning || !isRoadAhead) return false;
    const vec3 road(cellSize * next.i, 0, cellSize * next.j);
    if (!movingVehicle(engine(), road, 10)) return false;
    rest("wait", road, 1);
    return true;
}

void peasantInput::talkToNeighbour() {
    constexpr float near = 1.6f;  // units
    const double now = engine().clock.now();
    for (const Collider* part : engine().physics.overlapSphere(object().position(), near, layerBit(peasant))) {
        auto* other = part->object().get<peasantInput>();
        if (other && other != this && !other->isRunning && !other->isTaxiPeasant && now > other->nextTalk_)
            return talkTo(*other, engine().random.range(4.0f, 9.0f));
    }
}

void peasantInput::talkTo(peasantInput& other, float time) {
    other.rest("talk", object().position(), time);
    rest("talk", other.object().position(), time);
}

void peasantInput::meet(peasantInput& other) {
    if (isTaxiPeasant || other.isTaxiPeasant) return;
    auto& random = engine().random;
    const SceneObject& friends = other.object();
    headFor(other.roadTarget());
    inverse = other.inverse;
    sideAmount_ = other.sideAmount_;
    speed_ = other.speed_;
    object().setPose(
        friends.position() + friends.forward() * random.range(0.9f, 1.2f) + friends.right() * random.range(-0.3f, 0.3f),
        friends.rotation());
    if (random.range(0, 100) < 60) talkTo(other, random.range(6.0f, 30.0f));
}

void peasantInput::spendTime(const std::string& manner) {
    rest(manner.c_str(), object().position() + object().forward() * 5.0f, engine().random.range(40.0f, 90.0f));
}

void peasantInput::rest(const char* manner, const vec3& lookAt, float time) {
    constexpr float talksAgain = 20;  // s later
    restsUntil_ = engine().clock.now() + time;
    restsTowards_ = lookAt;
    nextTalk_ = restsUntil_ + talksAgain;
    if (auto* moves = animator()) moves->play(manner);
}

bool peasantInput::isResting() const {
    return engine().clock.now() < restsUntil_;
}

}  // namespace game
