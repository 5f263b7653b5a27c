/*
 * Fires bullets on request and rockets on its own timer. Enabling a component that has a rocket
 * starts a loop, in which each try plans the next and then fires if the officer is up and an
 * aircraft is in reach. Both kinds go through launch, whose set-up function fills in the damage,
 * and for rockets the target, before the shot acts.
 */
#include "weapons/officerWeapon.h"

#include <glm/geometric.hpp>

#include "people/person.h"
#include "services/sounds.h"
#include "weapons/apacheRocket.h"
#include "weapons/bulletScript.h"
#include "weapons/launch.h"

namespace game {

namespace {
constexpr float bulletSpeed = 20;       // units/s
constexpr vec3 gunHeight{0, 0.55f, 0};  // units above the feet, where the arms hold it
constexpr float rocketReach = 30;       // units
}  // namespace

void officerWeapon::onEnable() {
    // Drops calls left from an earlier enabling, or two loops would run side by side.
    cancelDelayed();
    if (rocket) tryShootRocket();
}

/// From his own middle, or it would begin beyond whoever stands right before him.
void officerWeapon::shootBullet() {
    launch(bullet, object(), object().position() + gunHeight, object().rotation(), object().forward() * bulletSpeed,
           [this](SceneObject& fired) { fired.get<bulletScript>()->damage = damage; });
}

void officerWeapon::tryShootRocket() {
    // Planned before the checks, so that a try without a target doesn't end the loop.
    delay(&officerWeapon::tryShootRocket, engine().random.range(2.0f, 5.0f));
    const auto* shooter = get<person>();
    const bool isUp = object().isActive() && !(shooter && shooter->characterDisabled);
    const bool flies = target && (target->hasTag("helicopter") || target->hasTag("plane"));
    if (isUp && flies && glm::distance(target->position(), object().position()) < rocketReach) shootRocket();
}

void officerWeapon::shootRocket() {
    const vec3 muzzle = object().position() + object().forward() * 0.5f + vec3(0, 1, 0);
    const quat aim = platform::lookRotation(target->position() - muzzle);
    launch(rocket, object(), muzzle, aim, vec3(0), [this](SceneObject& fired) {
        auto* flying = fired.get<apacheRocket>();
        flying->byCop = true;
        flying->target = target;
        flying->damage = damage;
    });
    playSoundAt(object(), "rocketLaunch");
}

}  // namespace game
