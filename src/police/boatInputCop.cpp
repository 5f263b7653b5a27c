#include "police/boatInputCop.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "police/copsManager.h"
#include "vehicles/boatHull.h"
#include "vehicles/boatInput.h"
#include "weapons/damageable.h"

namespace game {

namespace {

constexpr float releaseDistance = 70;   // units
constexpr float springs = 40;           // 1/s² at each point that the water carries
constexpr float thrust = 28000;         // of each engine
constexpr float engineTurn = 12;        // degrees at full helm
constexpr float nosesUp = 40;           // degrees at most
constexpr float leastTurningDrag = 12;  // 1/s: with less, one that has stopped easily spins like a top

}  // namespace

void boatInputCop::onCreate() {
    police_ = find<copsManager>("copsManager");
    gameManager_ = find<Run>("gameManager");
    body_ = get<platform::RigidBody>();
    hull_ = get<boatHull>();
    health_ = get<Damageable>();
}

void boatInputCop::onEnable() {
    flanking_ = false;
    sideAmount_ = engine().random.range(-2, 3);
    speedFactor_ = engine().random.range(1.0f, 1.3f);
    cancelDelayed();
    tryFlank();
}

/// Never twice in a row.
void boatInputCop::tryFlank() {
    constexpr float pause = 5;  // s
    constexpr int likely = 30;  // %
    flanking_ = !flanking_ && engine().random.range(0, 100) < likely;
    delay(&boatInputCop::tryFlank, pause);
}

void boatInputCop::onPhysicsStep() {
    if (!body_ || !hull_ || releaseWhenLeft()) return;
    body_->drag = 2;
    body_->angularDrag = std::max(glm::length(body_->velocity()) * 0.5f, leastTurningDrag);
    const bool isWreck = health_ && health_->destroyed;
    if (isWreck) hull_->waterLevel.fill(2 * boatHull::level);
    hull_->showWake(5, 0.25f);
    hull_->ease(platform::Clock::physicsStep);
    hull_->lift(springs * body_->mass());
    if (!isWreck && !hull_->isAground()) drive(police_ ? police_->hunted() : nullptr);
}

bool boatInputCop::releaseWhenLeft() {
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    if (!player || glm::distance(player->position(), object().position()) <= releaseDistance) return false;
    const auto* shown = object().getInChildren<platform::MeshRenderer>();
    if (shown && shown->isSeen()) return false;
    object().setActive(false);
    return true;
}

/// Its engines always give all they have, and steer it by their turn. Who hunts nobody sails off.
void boatInputCop::drive(const SceneObject* prey) {
    const vec3 way = (prey ? leadPoint(*prey) : vec3(0)) - object().position(), bow = -object().forward();
    const float off = platform::angleBetween(platform::yawOf(bow), platform::yawOf(way));
    const float speed = glm::length(body_->velocity());
    float steer = keepClear(std::sin(off * platform::degreesToRadians));
    lean(steer, speed);
    if (std::abs(off) > 90) steer = std::copysign(1.0f, steer);
    for (const auto engine : {boatHull::sternLeft, boatHull::sternRight}) {
        hull_->turn(engine, -engineTurn * steer, -std::min(10 * speed, nosesUp));
        hull_->push(engine, thrust * speedFactor_);
    }
}

/// Ahead of whom it hunts, and beside him.
vec3 boatInputCop::leadPoint(const SceneObject& prey) const {
    const auto* other = prey.get<platform::RigidBody>();
    const float ahead = other ? glm::length(other->velocity()) : 0, reach = flanking_ ? 1.3f : 1;
    const vec3 bow = prey.get<boatInput>() ? -prey.forward() : prey.forward();
    return prey.position() + reach * (bow * ahead + object().right() * 2.0f * static_cast<float>(sideAmount_));
}

/// Away from other police boats.
float boatInputCop::keepClear(float steer) const {
    constexpr float reach = 4, looks = 60;  // units, degrees
    const float heading = platform::yawOf(-object().forward());
    const auto isBeside = [&](float side) {
        const auto hit = engine().physics.raycast(object().position() + vec3(0, 0.3f, 0),
                                                  platform::yawDirection(heading + looks * side), reach,
                                                  platform::seenLayers, platform::Triggers::hidden, &object());
        return hit && hit.collider->object().root().hasTag("copBoat");
    };
    const bool left = isBeside(-1), right = isBeside(1);
    return left == right ? steer : left ? 1.0f : -1.0f;
}

/// It rises with its speed and leans into its turns.
void boatInputCop::lean(float steer, float speed) {
    const float lift = std::min(10 * speed, nosesUp) / 170 + boatHull::level;
    hull_->waterLevel = {lift - 0.1f * steer, lift + 0.1f * steer, lift - 0.3f * steer, lift + 0.3f * steer};
}

}  // namespace game
