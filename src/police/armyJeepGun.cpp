/*
 * Each frame picks a target, turns the mount towards it and asks the animator to shoot or hold;
 * bullets leave only through shootBullet(), which onCreate() offers by name. isMain() divides the
 * rules: the player's gun fires even without a target, while others also need a crew that is
 * ready, a burst that is due and a target within reach. hunted() has to run before aim() and
 * wantsToShoot(), which both read `target_`.
 */
#include "police/armyJeepGun.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/physics/rigidBody.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "vehicles/vehicleController.h"
#include "weapons/aim.h"
#include "weapons/bulletScript.h"
#include "weapons/closestPolice.h"
#include "weapons/launch.h"

namespace game {

namespace {
constexpr float bulletSpeed = 20;                 // units/s, on top of the vehicle's
constexpr float playersReach = 11;                // units
constexpr float turnsBy = 8;                      // parts of the way per s
constexpr float aimsAhead = 3;                    // units in front of its target's middle
constexpr float aimsAbove = 0.6f;                 // units above its place, which is on the street
constexpr float burst = 0.75f, burstEach = 3.5f;  // s
constexpr int burstsPerWalker = 4;
}  // namespace

void armyJeepGun::onCreate() {
    offer("shootBullet", &armyJeepGun::shootBullet);
    rest_ = object().parent()->localRotation();
    burstsFrom_ = engine().random.range(0.0f, burstEach);
}

/// Whoever is under fire gets time to turn away.
bool armyJeepGun::isBetweenBursts() const {
    // Fires for the first 0.75 s of each 3.5 s. With an offset of 1, second 6.5 gives 0.5 and
    // fires; second 7 gives 1 and waits.
    return std::fmod(engine().clock.now() + burstsFrom_, burstEach) > burst;
}

bool armyJeepGun::isMain() const {
    const auto* manager = find<Run>("gameManager");
    return manager && manager->controlled() == &object().root();
}

SceneObject* armyJeepGun::hunted() const {
    if (isMain()) return closestPolice(object().root(), playersReach);
    const auto* police = find<copsManager>("copsManager");
    return police ? police->underFire() : nullptr;
}

void armyJeepGun::onFrame() {
    if (!bulletPosition) return;
    target_ = hunted();
    aim();
    auto& animator = *get<platform::Animator>();
    const bool shoots = animator.state() == "shoot", shall = wantsToShoot();
    // Asks only while state and wish differ, so a trigger isn't set again once the animator has
    // followed.
    if (shoots != shall) animator.setTrigger(shall ? "shoot" : "hold");
}

void armyJeepGun::aim() {
    SceneObject& mount = *object().parent();
    // Without a target the mount swings back to its rest, relative to the vehicle.
    quat wanted = mount.parent()->rotation() * rest_;
    if (target_) {
        const quat barrel = glm::inverse(mount.rotation()) * bulletPosition->rotation();  // a boat's points to its bow
        const vec3 at = target_->position() + vec3(0, aimsAbove, 0);
        // The muzzle's rotation is the mount's times `barrel`, so undoing `barrel` gives the mount
        // rotation that points the muzzle at the target.
        wanted = aimGun(bulletPosition->position(), at) * glm::inverse(barrel);
    }
    // At 60 frames per second this is 0.13 of the way; the cap keeps frames longer than 1/8 s from
    // overshooting.
    const float share = std::min(1.0f, turnsBy * engine().clock.frameTime());
    mount.setRotation(glm::slerp(mount.rotation(), wanted, share));
}

bool armyJeepGun::wantsToShoot() const {
    const auto* driver = object().root().get<vehicleController>();
    if (driver && driver->stopTheCar) return false;
    if (isMain()) return true;
    const auto* crew = object().root().get<driveCopCar>();
    if (crew && (!crew->copInCar || crew->driveAway)) return false;
    if (isBetweenBursts()) return false;
    // A target 12 units off that faces the vehicle counts as 9 away, within a reach of 10; one
    // that faces away counts as 15.
    const vec3 place = target_ ? target_->position() + target_->forward() * aimsAhead : vec3(0);
    return target_ && glm::distance(place, object().root().position()) < reach;
}

void armyJeepGun::shootBullet() {
    SceneObject& vehicle = object().root();
    // Runs 1, 2, 3, 0 over all calls, also while nobody walks; for a walking player only the 0
    // fires.
    shootcounter_ = (shootcounter_ + 1) % burstsPerWalker;
    const auto* manager = find<Run>("gameManager");
    const bool isWalking = manager && manager->playerCharacter && manager->playerCharacter->isActive();
    if (isWalking && shootcounter_ > 0) return;

    const auto* body = vehicle.get<platform::RigidBody>();
    // Up to 1 unit/s sideways against 20 forward, at most about 3 degrees.
    const vec3 stray = bulletPosition->right() * engine().random.range(-1.0f, 1.0f);
    const vec3 velocity = bulletPosition->forward() * bulletSpeed + stray + (body ? body->velocity() : vec3(0));
    launch(bullet, vehicle, bulletPosition->position(), bulletPosition->rotation(), velocity,
           [this](SceneObject& fired) {
               auto* flying = fired.get<bulletScript>();
               flying->damage = bulletDamage;
               flying->byMain = isMain();
           });
}

}  // namespace game
