/*
 * While the player controls this tank in a started run outside a match, each frame updates the
 * target, then turns the turret and charges the next shot. The target carries over between frames,
 * because the search first looks at the one it already holds. Without a target the turret swings
 * back to straight ahead.
 */
#include "vehicles/tankTurret.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/animation/animator.h"
#include "vehicles/vehicleController.h"
#include "weapons/shootTank.h"

namespace game {

namespace {
constexpr float reach = 15.8f;  // units
constexpr float reloads = 2;    // s
constexpr float degreesPerSecond = 100;
}  // namespace

void tankTurret::onFrame() {
    const SceneObject& tank = object().root();
    const auto* driver = tank.get<vehicleController>();
    const auto* manager = find<Run>("gameManager");
    if (!driver || !manager || manager->controlled() != &tank || !manager->isGameStarted || scene().isMatch) return;
    targetObject = manager->isGameOver ? nullptr : FindClosestEnemy();
    // A stopped tank still updates its target, but neither turns nor charges.
    if (!driver->stopTheCar) rotateHorizontal();
}

/// Whom it aims at it holds until he is out of reach, wreck or not. Then it loads anew for the next.
SceneObject* tankTurret::FindClosestEnemy() const {
    const SceneObject& tank = object().root();
    const auto distanceTo = [&](const SceneObject* police) {
        // Inactive police and the tank itself count as exactly at the limit, which the strict
        // comparisons below reject.
        return police->isActive() && police != &tank ? glm::distance(police->position(), tank.position()) : reach;
    };
    if (targetObject) return distanceTo(targetObject) < reach ? targetObject.get() : nullptr;
    const auto police = scene().allTagged("copParent");
    const auto closest = std::ranges::min_element(police, {}, distanceTo);
    return closest != police.end() && distanceTo(*closest) < reach ? *closest : nullptr;
}

void tankTurret::rotateHorizontal() {
    const float time = engine().clock.frameTime();
    // A frame without a target loses the whole charge.
    chargeTime_ = targetObject ? chargeTime_ + time : 0;
    auto* cannon = object().getInChildren<shootTank>();
    if (chargeTime_ > reloads && cannon) {
        chargeTime_ = 0;
        cannon->get<platform::Animator>()->setTrigger("shoot");
    }
    const SceneObject& mount = *object().parent();
    // Taken into the mount's space, so the yaw stays relative to the hull when the tank itself
    // turns.
    const vec3 way = targetObject ? mount.toLocal(targetObject->position()) - object().localPosition() : vec3(0, 0, 1);
    // At 0.02 s a frame this allows 2 degrees, so a quarter turn takes 0.9 s.
    const float yaw = platform::anglesOf(object().localRotation()).y, most = degreesPerSecond * time;
    const float turn = std::clamp(platform::angleBetween(yaw, platform::yawOf(way)), -most, most);
    object().setLocalRotation(platform::yawRotation(yaw + turn));
}

}  // namespace game
