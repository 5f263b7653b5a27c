#include "police/armyJeepGun.h"

#include "managers/gameManager.h"
#include "platform/animation/animator.h"
#include "platform/physics/rigidBody.h"
#include "police/driveCopCar.h"
#include "weapons/bulletScript.h"
#include "weapons/launch.h"

namespace game {

namespace {
constexpr float bulletSpeed = 20;  // units/s, on top of the vehicle's
constexpr int burstsPerWalker = 4;
}  // namespace

void armyJeepGun::onCreate() {
    offer("shootBullet", &armyJeepGun::shootBullet);
}

void armyJeepGun::onEnable() {
    if (auto* animator = get<platform::Animator>()) animator->setTrigger("shoot");
}

void armyJeepGun::shootBullet() {
    SceneObject& vehicle = object().root();
    if (const auto* driver = vehicle.get<driveCopCar>(); driver && driver->stopTheCar)
        if (auto* animator = get<platform::Animator>()) animator->setTrigger("hold");

    shootcounter = (shootcounter + 1) % burstsPerWalker;
    const auto* manager = find<gameManager>("gameManager");
    const bool isWalking = manager && manager->playerCharacter && manager->playerCharacter->isActive();
    if ((isWalking && shootcounter > 0) || !bulletPosition) return;

    const auto* body = vehicle.get<platform::RigidBody>();
    const vec3 stray = bulletPosition->right() * engine().random.range(-1.0f, 1.0f);
    const vec3 velocity = bulletPosition->forward() * bulletSpeed + stray + (body ? body->velocity() : vec3(0));
    launch(bullet, vehicle, bulletPosition->position(), bulletPosition->rotation(), velocity,
           [this](SceneObject& fired) {
               auto* flying = fired.get<bulletScript>();
               flying->damage = bulletDamage;
               flying->byMain = isMain;
           });
}

}  // namespace game
