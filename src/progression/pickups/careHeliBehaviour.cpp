#include "progression/pickups/careHeliBehaviour.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "progression/pickupManager.h"
#include "ui/pijlScriptItem.h"
#include "world/Grid.h"

namespace game {

namespace {

constexpr float opens = 1, falls = 1.3f, ahead = 0.4f;  // s: the hatch, the crate, and where it lands before him

/// Where he is going, in units/s, on the map.
vec3 wayOf(const SceneObject& player) {
    const auto* body = player.get<platform::RigidBody>();
    return body ? body->velocity() * vec3(1, 0, 1) : vec3(0);
}

}  // namespace

void careHeliBehaviour::onEnable() {
    autopilot::onEnable();
    heliStopped = luikOpen = false;
    lerpToValue = 0;
    activateTimer = engine().clock.now();
}

void careHeliBehaviour::wreck() {
    autopilot::wreck();
    endRoutines();
    if (arrowPickupItem) arrowPickupItem->helicopter = nullptr;  // nothing comes any more
}

SceneObject* careHeliBehaviour::target() const {
    return manager() ? manager()->controlled() : nullptr;
}

/// To where the player will be, or it would never catch up with him.
void careHeliBehaviour::onPhysicsStep() {
    const SceneObject* player = target();
    constexpr float lag = 1.3f;  // s
    if (player && !isGone()) flyTo(player->position() + wayOf(*player) * lag);
}

/// Over him, and where nothing falls into the water, if that can be had.
bool careHeliBehaviour::canDrop(const SceneObject& player) const {
    constexpr float reach = 10, patience = 20;  // units, s
    if (heliStopped || flyAway || distanceTo(player) >= reach) return false;
    const Grid* map = find<Grid>("gridManager");
    const vec3 landing = player.position() + wayOf(player) * (opens + falls + ahead);
    return engine().clock.now() - activateTimer > patience || !map || !map->isInWater(landing.x, landing.z);
}

void careHeliBehaviour::onFrame() {
    moveLuik();
    const SceneObject* player = target();
    if (!player || isGone()) return;
    if (isOver(*player)) {
        object().setActive(false);
        if (auto* pickups = find<pickupManager>("pickupManager")) pickups->disableArrow();
        return;
    }
    if (canDrop(*player)) run(instantiateCarePackage());
}

/// Far away, or out of sight with nothing left to be picked up.
bool careHeliBehaviour::isOver(const SceneObject& player) const {
    constexpr float patience = 10, outOfSight = 30, farthest = 150;  // s, units, units
    const bool isDone =
        engine().clock.now() - activateTimer > patience && !(arrowPickupItem && arrowPickupItem->droppedItem);
    return distanceTo(player) > (isDone ? outOfSight : farthest);
}

Routine careHeliBehaviour::instantiateCarePackage() {
    heliStopped = brake = luikOpen = true;
    co_await seconds(opens);
    throwCrate();
    co_await seconds(0.5f);
    luikOpen = false;
    co_await seconds(0.6f);
    heliStopped = brake = false;
    flyAway = true;
}

/// It comes down right before him, wherever he drives meanwhile.
void careHeliBehaviour::throwCrate() {
    SceneObject* crate =
        scene().spawn(kratjePrefab, kratjeTransformTarget->position(), kratjeTransformTarget->rotation());
    if (!crate) return;
    auto* load = crate->get<platform::RigidBody>();
    if (const SceneObject* player = target()) {
        constexpr float fastest = 40;  // units/s
        const vec3 way = player->position() + wayOf(*player) * (falls + ahead) - crate->position();
        load->setVelocity(platform::moveTowards(vec3(0), way * vec3(1, 0, 1) / falls, fastest));
    }
    load->addForce(crate->forward() * -500000.0f);
    load->addLocalTorque({10000, 0, 0});
    if (arrowPickupItem) arrowPickupItem->droppedItem = crate;
}

void careHeliBehaviour::moveLuik() {
    constexpr float wide = 130;  // degrees
    const float part = std::min(5 * engine().clock.frameTime(), 1.0f);
    lerpToValue = platform::lerp(lerpToValue, luikOpen ? wide : 0, part);
    if (luikPivot) luikPivot->setLocalRotation(platform::rotationOf(lerpToValue, 0));
}

}  // namespace game
