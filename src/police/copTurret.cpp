/*
 * Turns a turret towards whoever is under fire and fires its cannon, as long as the crew sits in
 * the car at its root and that car neither stops nor drives off.
 */
#include "police/copTurret.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/animation/animator.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "weapons/shootTank.h"

namespace game {

namespace {
constexpr float reach = 15;   // units
constexpr float aims = 20;    // degrees
constexpr float reloads = 5;  // s
}  // namespace

/// It comes loaded.
void copTurret::onEnable() {
    // The reload test asks for more than 5 s, so the first shot is due as soon as time moves on.
    shootTime_ = engine().clock.now() - reloads;
}

void copTurret::onFrame() {
    const auto* driver = object().root().get<driveCopCar>();
    const auto* police = find<copsManager>("copsManager");
    const SceneObject* target = police ? police->underFire() : nullptr;
    if (!driver || !driver->copInCar || driver->stopTheCar || driver->driveAway || !target) return;
    const vec3 way = target->position() - object().position();
    const float part = std::min(engine().clock.frameTime(), 1.0f);
    const float yaw = platform::lerpAngle(object().angles().y, platform::yawOf(way), part);
    // The yaw was worked out in world degrees, so the parent's is taken off: 90 under a hull at 60
    // gives a local 30.
    object().setLocalRotation(platform::yawRotation(platform::angleBetween(object().parent()->angles().y, yaw)));
    if (engine().clock.now() - shootTime_ > reloads && isInFront(target->position())) shootCanon();
}

bool copTurret::isInFront(const vec3& target) const {
    const vec3 way = target - object().position();
    return glm::length(way) < reach &&
           std::abs(platform::angleBetween(object().angles().y, platform::yawOf(way))) < aims;
}

void copTurret::shootCanon() {
    shootTime_ = engine().clock.now();
    if (auto* cannon = object().getInChildren<shootTank>()) cannon->get<platform::Animator>()->setTrigger("shoot");
}

}  // namespace game
