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

constexpr float releaseDistance = 70;  // units
constexpr float springs = 40;          // 1/s² at each point that the water carries
constexpr float thrust = 28000;        // of each engine
constexpr float engineTurn = 12;       // degrees at full helm
constexpr float nosesUp = 40;          // degrees at most

}  // namespace

void boatInputCop::onCreate() {
    police = find<copsManager>("copsManager");
    gameManager = find<Run>("gameManager");
    body = get<platform::RigidBody>();
    hull = get<boatHull>();
    health = get<Damageable>();
}

void boatInputCop::onEnable() {
    flanking = false;
    sideAmount = engine().random.range(-2, 3);
    speedFactor = engine().random.range(1.0f, 1.3f);
    cancelDelayed();
    tryFlank();
}

/// Never twice in a row.
void boatInputCop::tryFlank() {
    constexpr float pause = 5;  // s
    constexpr int likely = 30;  // %
    flanking = !flanking && engine().random.range(0, 100) < likely;
    delay(&boatInputCop::tryFlank, pause);
}

void boatInputCop::onPhysicsStep() {
    if (!body || !hull || releaseWhenLeft()) return;
    body->drag = 2;
    body->angularDrag = glm::length(body->velocity()) * 0.5f;
    const bool isWreck = health && health->destroyed;
    if (isWreck) hull->waterLevel.fill(2 * boatHull::level);
    hull->showWake(5, 0.25f);
    hull->ease(platform::Clock::physicsStep);
    hull->lift(springs * body->mass());
    const SceneObject* prey = police ? police->hunted() : nullptr;
    if (prey && !isWreck) drive(*prey);
}

bool boatInputCop::releaseWhenLeft() {
    const SceneObject* player = gameManager ? gameManager->controlled() : nullptr;
    if (!player || glm::distance(player->position(), object().position()) <= releaseDistance) return false;
    const auto* shown = object().getInChildren<platform::MeshRenderer>();
    if (shown && shown->isSeen()) return false;
    object().setActive(false);
    return true;
}

/// Its engines always give all they have, and steer it by their turn.
void boatInputCop::drive(const SceneObject& prey) {
    const vec3 way = leadPoint(prey) - object().position(), bow = -object().forward();
    const float off = platform::angleBetween(platform::yawOf(bow), platform::yawOf(way));
    const float speed = glm::length(body->velocity());
    float steer = keepClear(std::sin(off * platform::degreesToRadians));
    lean(steer, speed);
    if (std::abs(off) > 90) steer = std::copysign(1.0f, steer);
    for (const auto engine : {boatHull::sternLeft, boatHull::sternRight}) {
        hull->turn(engine, -engineTurn * steer, -std::min(10 * speed, nosesUp));
        hull->push(engine, thrust * speedFactor);
    }
}

/// Ahead of whom it hunts, and beside him.
vec3 boatInputCop::leadPoint(const SceneObject& prey) const {
    const auto* other = prey.get<platform::RigidBody>();
    const float ahead = other ? glm::length(other->velocity()) : 0, reach = flanking ? 1.3f : 1;
    const vec3 bow = prey.get<boatInput>() ? -prey.forward() : prey.forward();
    return prey.position() + reach * (bow * ahead + object().right() * 2.0f * static_cast<float>(sideAmount));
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
    hull->waterLevel = {lift - 0.1f * steer, lift + 0.1f * steer, lift - 0.3f * steer, lift + 0.3f * steer};
}

}  // namespace game
