/*
 * Runs a weapon that can be set on the roof of one vehicle after another. Setting it up puts it
 * under the vehicle and fills the ammunition. From then on each frame picks a target anew, turns
 * the two pivots towards it and lets the recoil fade. shoot() relies on the target of the latest
 * frame and does nothing without one, or while the weapon is off or out of ammunition.
 */
#include "weapons/carWeaponManager.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "core/run.h"
#include "platform/physics/physics.h"
#include "platform/render/particleSystem.h"
#include "services/sounds.h"
#include "weapons/closestPolice.h"
#include "weapons/launch.h"
#include "weapons/vehicleWeaponProjectile.h"

namespace game {

namespace {

constexpr float reach = 15, ufoReach = 25;  // units

/// The highest point of what one sees and touches of a vehicle, above its origin.
float roofOf(const SceneObject& vehicle) {
    // The ray starts here and ends at the origin, so a roof more than 6 units up is not found.
    constexpr float sky = 6;  // units above it
    const vec3 place = vehicle.position();
    const auto roof = vehicle.engine().physics.raycast(place + vec3(0, sky, 0), {0, -1, 0}, sky, platform::allLayers);
    // If the ray meets nothing, or first something of another object such as a bridge overhead, a
    // usual height of 1.2 is taken.
    return roof && &roof.collider->object().root() == &vehicle ? roof.point.y - place.y : 1.2f;
}

// Goes a part of the remaining turn, so it slows down near the end: at 3 per second, a frame of
// 0.02 s covers 6 percent. The cap at 1 keeps a long frame from turning too far.
void turnTowards(SceneObject& pivot, const quat& wanted, float part) {
    pivot.setRotation(glm::slerp(pivot.rotation(), wanted, std::min(part, 1.0f)));
}

}  // namespace

// --- on and off

void carWeaponManager::setupWeaponOnVehicle(SceneObject* currentVehicle) {
    if (!currentVehicle || !activeWeapon) return;
    // Comes before the roof is measured, or the ray could take a weapon already standing there for
    // the roof.
    disableWeapon();
    const float roof = roofOf(*currentVehicle);
    activeWeapon->setParent(currentVehicle, false);
    activeWeapon->setLocal({0, roof, -0.3f}, platform::noRotation);
    activeWeapon->setActive(true);
    ammoFilled();
}

void carWeaponManager::disableWeapon() {
    if (!activeWeapon) return;
    activeWeapon->setActive(false);
    activeWeapon->setParent(nullptr);
    targetObject_ = nullptr;
}

bool carWeaponManager::isMounted() const {
    return weaponActivated && activeWeapon && activeWeapon->isActive();
}

bool carWeaponManager::canShoot() const {
    return isMounted() && targetObject_ && hasAmmo(engine().clock);
}

// --- aiming

void carWeaponManager::onFrame() {
    if (!isMounted()) return;
    targetObject_ = FindClosestEnemy();
    aim();
}

SceneObject* carWeaponManager::FindClosestEnemy() const {
    const auto* run = find<Run>("gameManager");
    const SceneObject& carrier = activeWeapon->root();
    if (!run || run->isGameOver) return nullptr;
    // Searched with the longer reach, so that police and UFOs can be compared by distance; a UFO
    // wins only if it is nearer.
    SceneObject* closest = closestPolice(carrier, ufoReach);
    float least = closest ? glm::distance(closest->position(), carrier.position()) : ufoReach;
    for (SceneObject* ufo : scene().allTagged("ufo"))
        if (const float distance = glm::distance(ufo->position(), carrier.position()); distance < least) {
            closest = ufo;
            least = distance;
        }
    // A UFO counts up to 25 units, police below 15: alone at 18 units, a UFO is a target and a
    // police car is not.
    return least < reach || (closest && closest->hasTag("ufo")) ? closest : nullptr;
}

void carWeaponManager::aim() {
    const float time = engine().clock.frameTime();
    // A shot's 0.35 is gone after about 0.3 s.
    recoil_ = platform::moveTowards(recoil_, 0, 1.2f * time);
    vertPivot->setLocalPosition({0, vertPivot->localPosition().y, -recoil_});
    if (targetObject_) {
        const vec3 way = targetObject_->position() + vec3(0, 0.5f, 0) - horPivot->position();
        // The height is taken out of the way, so the base turns level; the other pivot gets the
        // full way and does the tilting.
        turnTowards(*horPivot, platform::lookRotation(way * vec3(1, 0, 1)), 3 * time);
        turnTowards(*vertPivot, platform::lookRotation(way), 3 * time);
    } else {
        // Without a target the base swings back in line with the weapon, and the barrel rests 10
        // degrees up.
        turnTowards(*horPivot, activeWeapon->rotation(), 5 * time);
        turnTowards(*vertPivot, horPivot->rotation() * platform::rotationOf(-10, 0), 3 * time);
    }
}

// --- shooting

void carWeaponManager::shoot() {
    // shootWeapon() uses the weapon without asking, so this check must come first.
    if (!canShoot()) return;
    shootWeapon(activeWeapon->root());
    zeroAmmo(engine().clock);
}

void carWeaponManager::shootWeapon(SceneObject& carrier) {
    const SceneObject& muzzle = *projectileStartPosition;
    // The carrier's speed along its nose goes along, so that the launch can allow for a moving
    // vehicle.
    launch(projectile, carrier, muzzle.position(), muzzle.rotation(), speedAlongNose(carrier), [&](SceneObject& fired) {
        auto* rocket = fired.get<vehicleWeaponProjectile>();
        rocket->target = targetObject_;
        // Tells the rocket which vehicle fired it.
        rocket->shotBy = carrier;
    });
    playSound(scene(), "rocketLaunch");
    if (auto* smoke = muzzle.get<platform::ParticleSystem>()) smoke->play();
    recoil_ = 0.35f;
}

}  // namespace game
