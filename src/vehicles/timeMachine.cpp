/*
 * A charge builds up while the player's car stays above the jump speed, and a full charge sets off
 * the jump with its flash, thunder and explosion. The jump clears canTravelTime_, which blocks
 * charging until the delayed reset sets it again.
 */
#include "vehicles/timeMachine.h"

#include "core/run.h"
#include "platform/render/particleSystem.h"
#include "services/cameraScript.h"
#include "services/sounds.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/blast.h"

namespace game {

namespace {
constexpr float jumpSpeed = 30;   // units/s
constexpr float charges = 1.2f;   // s
constexpr float cooldown = 2;     // s
constexpr float blastBehind = 5;  // units
}  // namespace

void timeMachine::onFrame() {
    SceneObject& car = object().root();
    const auto* physics = car.get<vehiclePhysics>();
    const auto* manager = find<Run>("gameManager");
    const bool isDriven = manager && manager->controlled() == &car && !scene().isMatch;
    const bool isCharging = physics && isDriven && canTravelTime_ && physics->speed() > jumpSpeed;
    // A single frame that fails a condition starts the count again, so the 1.2 s must be unbroken.
    // After a jump this also clears the full timer.
    speedTimer_ = isCharging ? speedTimer_ + engine().clock.frameTime() : 0;
    // Play and stop are called on a change alone, so burning trails are not restarted every frame.
    for (SceneObject* trail : car.allTagged("trail"))
        if (auto* fire = trail->get<platform::ParticleSystem>(); fire && fire->isPlaying() != isCharging)
            isCharging ? fire->play() : fire->stop();
    if (speedTimer_ > charges) travelTime();
}

void timeMachine::travelTime() {
    canTravelTime_ = false;
    delay(&timeMachine::resetTravelTime, cooldown);
    if (auto* camera = find<cameraScript>("MainCamera")) camera->changeTime();
    playSound(scene(), "thunder");
    if (auto* flash = get<platform::ParticleSystem>()) flash->play();
    const SceneObject& car = object().root();
    explode(scene(), car.position() - car.forward() * blastBehind, blasts::timeJump);
}

}  // namespace game
