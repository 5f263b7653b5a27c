/*
 * Spawns a shell at the muzzle with the tank's motion added to its own, then plays the sound and
 * leaves smoke for a while. Without a muzzle nothing happens at all.
 */
#include "weapons/shootTank.h"

#include <glm/geometric.hpp>

#include "platform/physics/rigidBody.h"
#include "services/sounds.h"
#include "weapons/canonBallScript.h"
#include "weapons/launch.h"

namespace game {

namespace {
constexpr float muzzleSpeed = 20;  // units/s
constexpr float smokeStays = 2;    // s
}  // namespace

void shootTank::onCreate() {
    offer("shoot", &shootTank::shoot);
}

void shootTank::shoot() {
    if (!shootPosition) return;
    SceneObject& tank = object().root();
    const auto* body = tank.get<platform::RigidBody>();
    const vec3 carried = body ? body->velocity() : vec3(0), ahead = shootPosition->forward();
    // At rest the shell gets 20 units/s. A tank going 5 ahead gives 5 + (5 + 20) = 30, and one
    // going 5 backwards gives -5 + 25 = 20, so it still leaves forwards.
    launch(canonBall, tank, shootPosition->position(), shootPosition->rotation(),
           carried + ahead * (glm::length(carried) + muzzleSpeed), [this](SceneObject& ball) {
               auto* shell = ball.get<canonBallScript>();
               shell->byTank = isEventTank;
               shell->damage = damage;
           });
    playSoundAt(object(), "tankShoot");
    if (SceneObject* smoke = scene().spawn(shootParticles, shootPosition->position(), shootPosition->rotation()))
        smoke->destroyAfter(smokeStays);
}

}  // namespace game
