/*
 * Steers a zombie towards whatever the player controls, frame by frame: distance gives the speed,
 * an obstacle or the bearing to the player gives the turn, and a fall speed kept between frames
 * gives the drop. Moaning runs beside this as a delayed call that renews itself until the object
 * is disabled. Being knocked over is reported as a smash, and instead of getting up the zombie
 * bursts and goes inactive.
 */
#include "traffic/zombieInput.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/activities.h"
#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/audio/audioSource.h"
#include "platform/physics/characterController.h"
#include "services/sounds.h"
#include "world/roadHeading.h"

namespace game {

void zombieInput::onEnable() {
    gameManager_ = find<Run>("gameManager");
    if (const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr)
        targetPosition_ = player->position();
    auto& random = engine().random;
    // Each zombie draws its own spot within 3 units on either axis, so that a group does not
    // converge on a single point.
    ownOffset_ = offset_ = {random.range(-3.0f, 3.0f), 0, random.range(-3.0f, 3.0f)};
    fall_ = 0;
    if (auto* walker = controller()) walker->switchOn(true);
    delay(&zombieInput::makeNoise, 1);
}

void zombieInput::onDisable() {
    person::onDisable();
    cancelDelayed();
}

void zombieInput::onFrame() {
    constexpr float releaseDistance = 80, turning = 50, gravity = 20;  // units, degrees/s, units/s²
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    auto* walker = controller();
    if (characterDisabled || !player || !walker) return;
    targetPosition_ = player->position();
    const float distance = glm::distance(targetPosition_, object().position()), time = engine().clock.frameTime();
    if (distance > releaseDistance) return object().setActive(false);
    const float speed = checkBehaviour(distance);
    // A way around an obstacle outranks the bearing; only when it is 0 does the zombie turn
    // towards its target.
    const float aside = wayAround(1), steer = aside != 0 ? aside : bearingTo(object(), targetPosition_ + offset_, 0);
    object().setRotation(platform::yawRotation(object().angles().y + steer * turning * time));
    // On the ground the fall speed restarts at one frame's worth instead of 0, so each move still
    // presses downwards.
    fall_ = walker->isGrounded() ? gravity * time : fall_ + gravity * time;
    walker->move((object().forward() * speed - vec3(0, fall_, 0)) * time);
    if (auto* moves = animator()) moves->setFloat("speed", speed);
}

/// The nearer, the slower; right beside the player it turns to him.
float zombieInput::checkBehaviour(float distance) {
    constexpr float far = 10, near = 1;  // units
    // Between 1 and 10 units the offset stays as it was, so the target does not flicker at a
    // single threshold. At 5.5 units the speed is half of targetSpeed.
    if (distance > far) offset_ = ownOffset_;
    if (distance < near) offset_ = vec3(0);
    return targetSpeed * std::clamp((distance - near) / (far - near), 0.0f, 1.0f);
}

void zombieInput::makeNoise() {
    auto& random = engine().random;
    const auto moans = engine().audio.clips("zombieNoises");
    if (auto* voice = get<platform::AudioSource>(); voice && !moans.empty()) {
        voice->clip = moans[random.range(0, static_cast<int>(moans.size()))];
        voice->play();
    }
    // Renews itself without end; the cancelDelayed in onDisable is what breaks the chain.
    delay(&zombieInput::makeNoise, random.range(4.0f, 6.0f));
}

void zombieInput::makeRagdoll(bool byBox) {
    // One that is already disabled must not be counted as smashed again.
    if (characterDisabled) return;
    person::makeRagdoll(byBox);
    if (auto* events = find<Activities>("activityEventManager")) events->smashZombie();
}

void zombieInput::restoreChar() {
    instantiateParticles();
    playSoundAt(object(), "zombieExp");
    object().setActive(false);
}

void zombieInput::instantiateParticles() {
    const SceneObject* hips = object().findTagged("pelvis");
    scene().spawn(engine().resources.load("effects/zombieBurst"), hips ? hips->position() : object().position());
}

}  // namespace game
