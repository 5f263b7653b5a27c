/*
 * Splits the explosion into a start and two later steps: explodeBus() only sets the animator's
 * trigger, while the blast and the driving on wait until the methods offered in onCreate() are
 * called by name.
 */
#include "vehicles/Boombus.h"

#include "platform/animation/animator.h"
#include "vehicles/vehicleController.h"
#include "weapons/blast.h"

namespace game {

namespace {
constexpr float explosionStays = 5;  // s
}

void Boombus::onCreate() {
    offer("explodePower", &Boombus::explodePower);
    offer("keepDriving", &Boombus::keepDriving);
}

void Boombus::explodeBus() {
    if (auto* animator = get<platform::Animator>()) animator->setTrigger("BoomBusStart");
}

void Boombus::explodePower() {
    const vec3 place = object().position();
    // The particles may be missing; the blast goes off regardless.
    if (SceneObject* explosion = scene().spawn(explosionParticles, place)) explosion->destroyAfter(explosionStays);
    explode(scene(), place, blasts::explodingBus);
}

void Boombus::keepDriving() {
    if (auto* driver = object().getInParents<vehicleController>()) driver->stopTheCar = false;
}

}  // namespace game
