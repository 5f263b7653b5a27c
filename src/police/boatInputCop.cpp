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
#include "world/Grid.h"
#include "world/building/dryLand.h"

namespace game {

namespace {

constexpr float releaseDistance = 70;  // units
constexpr float springs = 40;          // 1/s² at each point that the water carries
constexpr float thrust = 28000;        // of each engine
constexpr float engineTurn = 40;       // degrees at full helm
constexpr float nosesUp = 40;          // degrees at most

}  // namespace

void boatInputCop::onCreate() {
    police = find<copsManager>("copsManager");
    gameManager = find<Run>("gameManager");
    map = find<Grid>("gridManager");
    body = get<platform::RigidBody>();
    hull = get<boatHull>();
    health = get<Damageable>();
}

void boatInputCop::onEnable() {
    flanking = false;
    liesFor = 0;
    asternUntil = 0;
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
    body->angularDrag = std::max(glm::length(body->velocity()) * 0.5f, 1.0f);
    const bool isWreck = health && health->destroyed;
    if (isWreck) hull->waterLevel.fill(2 * boatHull::level);
    hull->showWake(5, 0.25f);
    hull->ease(platform::Clock::physicsStep);
    hull->lift(springs * body->mass());
    const SceneObject* prey = police ? police->hunted() : nullptr;
    if (prey && !isWreck) drive(*prey);
}

/// Too far away, or stranded.
bool boatInputCop::releaseWhenLeft() {
    constexpr float patience = 4, crawls = 3;  // s, units/s
    const SceneObject* player = gameManager ? gameManager->controlled() : nullptr;
    liesFor = glm::length(body->velocity()) > crawls ? 0 : liesFor + platform::Clock::physicsStep;
    if (!player) return false;
    if (glm::distance(player->position(), object().position()) <= releaseDistance && liesFor < patience) return false;
    const auto* hull = object().getInChildren<platform::MeshRenderer>();
    if (hull && hull->isSeen()) return false;
    object().setActive(false);
    return true;
}

void boatInputCop::drive(const SceneObject& prey) {
    const vec3 way = leadPoint(prey) - object().position(), bow = -object().forward();
    const float off = platform::angleBetween(platform::yawOf(bow), platform::yawOf(way));
    float steer = std::abs(off) > 90 ? std::copysign(1.0f, off) : std::sin(off * platform::degreesToRadians);
    const float speed = glm::length(body->velocity()), distance = glm::length(way);
    steer = keepClear(steer, distance);
    lean(steer, speed);
    const float hurry = std::clamp(distance / 20, 1.0f, 1.3f);  // or it would trail behind him, out of his sight
    const float gas = hurry * (1 - 0.5f * std::abs(steer));     // or it would circle around him for ever
    const float direction = backsOut() ? -0.5f : 1;
    for (const auto engine : {boatHull::sternLeft, boatHull::sternRight}) {
        hull->turn(engine, -std::copysign(engineTurn, direction) * steer, -std::min(10 * speed, nosesUp));
        hull->push(engine, thrust * speedFactor * gas * direction);
    }
}

/// Whoever has run aground, or against his prey, goes astern for a while and comes about.
bool boatInputCop::backsOut() {
    constexpr float tries = 1, way = 1.5f;  // s
    const double now = engine().clock.now();
    if (liesFor > tries && now > asternUntil) asternUntil = now + way;
    return now < asternUntil;
}

/// Ahead of whom it hunts, and beside him.
vec3 boatInputCop::leadPoint(const SceneObject& prey) const {
    const auto* other = prey.get<platform::RigidBody>();
    const float ahead = other ? glm::length(other->velocity()) : 0, reach = flanking ? 1.3f : 1;
    const vec3 bow = prey.get<boatInput>() ? -prey.forward() : prey.forward();
    return prey.position() + reach * (bow * ahead + object().right() * 2.0f * static_cast<float>(sideAmount));
}

/// Away from other police boats and from land.
float boatInputCop::keepClear(float steer, float distance) const {
    constexpr float reach = 4, looks = 60, shore = 12;  // units, degrees, units
    const vec3 bow = -object().forward(), place = object().position();
    const float heading = platform::yawOf(bow);
    const auto isBeside = [&](float side) {
        const auto hit =
            engine().physics.raycast(place + vec3(0, 0.3f, 0), platform::yawDirection(heading + looks * side), reach,
                                     platform::seenLayers, platform::Triggers::hidden, &object());
        return hit && hit.collider->object().root().hasTag("copBoat");
    };
    const bool left = isBeside(-1), right = isBeside(1);
    if (left != right) return left ? 1.0f : -1.0f;
    const auto isLand = [&](float turn) {
        return map && isDryLand(*map, place + platform::yawDirection(heading + turn) * shore);
    };
    if (distance < 2 * shore || !isLand(0)) return steer;
    const bool landLeft = isLand(-50), landRight = isLand(50);
    return landLeft != landRight ? (landLeft ? 1.0f : -1.0f) : std::copysign(1.0f, steer);
}

/// It rises with its speed and leans into its turns.
void boatInputCop::lean(float steer, float speed) {
    const float lift = std::min(10 * speed, nosesUp) / 170 + boatHull::level;
    hull->waterLevel = {lift - 0.1f * steer, lift + 0.1f * steer, lift - 0.3f * steer, lift + 0.3f * steer};
}

}  // namespace game
