// The crew of a police car gets out where somebody has stopped.

#include <algorithm>
#include <glm/geometric.hpp>

#include "managers/copsManager.h"
#include "managers/gameManager.h"
#include "platform/animation/animator.h"
#include "platform/physics/rigidBody.h"
#include "police/driveCopCar.h"
#include "police/policeUnits.h"
#include "services/translate.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float crewDistance = 9;                // units from which it gets out
constexpr float frontDoor = 60, backDoor = 130;  // degrees

void swing(SceneObject* door, float yaw, float time) {
    if (!door) return;
    const float now = platform::anglesOf(door->localRotation()).y;
    door->setLocalRotation(platform::yawRotation(platform::lerpAngle(now, yaw, 5 * time)));
}

}  // namespace

/// Only who stands for a while is worth getting out for: one crash beside the police is not the end.
void driveCopCar::watchPrey(const SceneObject& prey, float speed) {
    const float distance = glm::distance(prey.position(), object().position());
    const bool hasStopped = speed < 3 && distance < crewDistance && std::abs(physics->speed()) < 2;
    standsFor = hasStopped ? standsFor + engine().clock.frameTime() : 0;
    constexpr float patience = 2.5f;  // s
    const auto* water = get<vehicleEnterWaterBehaviour>();
    if (standsFor < patience || (water && water->isInWater) || !police->isAvailable(unit->copType)) return;
    copInCar = false;
    standsFor = 0;
    run(instantiateCharacters());
}

Routine driveCopCar::instantiateCharacters() {
    for (int i = 0; i < unit->characterAmount; ++i) {
        if (!police->isAvailable(unit->copType)) continue;
        run(instantiateSingleCharacter());
        co_await seconds(0.6f);
    }
}

/// Held at the door until he is out.
Routine driveCopCar::instantiateSingleCharacter() {
    const SceneObject* exit = object().findTagged("copPosition");
    Ref<SceneObject> officer = exit ? police->getCharacter(unit->copType, false) : nullptr;
    if (!officer) co_return;
    crew.emplace_back(officer);
    if (auto* animator = officer->getInChildren<platform::Animator>())
        animator->setTrigger(unit->characterAmount > 1 ? "jumpOut" : "stepOut");
    for (float time = 0; time < 0.8f && officer && officer->isActive(); time += engine().clock.frameTime()) {
        officer->setPose(exit->position(), platform::yawRotation(exit->angles().y));
        co_await endOfFrame();
    }
}

void driveCopCar::openDoors() {
    const float time = engine().clock.frameTime();
    if (SceneObject* left = object().findTagged("backDoorLeft")) {
        swing(left, backDoor, time);
        swing(object().findTagged("backDoorRight"), -backDoor, time);
    } else {
        swing(object().findTagged("leftDoor"), frontDoor, time);
    }
}

void driveCopCar::shutDoors() {
    for (const char* door : {"leftDoor", "backDoorLeft", "backDoorRight"})
        if (SceneObject* wing = object().findTagged(door)) wing->setLocalRotation(platform::noRotation);
}

/// Whoever stands beside an officer for too long is arrested.
void driveCopCar::arrest() {
    constexpr float reach = 7, patience = 3;  // units, s
    const SceneObject* player = manager() ? manager()->controlled() : nullptr;
    const auto* moving = player ? player->get<platform::RigidBody>() : nullptr;
    const bool isHeld = !crew.empty() && moving && glm::length(moving->velocity()) < 2 &&
                        glm::distance(player->position(), object().position()) < reach;
    standsFor = isHeld ? standsFor + engine().clock.frameTime() : 0;
    if (standsFor > patience) manager()->gameOver(translatedNow(engine(), 19, "arrested"));
}

}  // namespace game
