#include "avatar/characterInput.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "online/arrowManager.h"
#include "platform/animation/animator.h"
#include "platform/network/networkView.h"
#include "platform/physics/characterController.h"
#include "run/gameManager.h"
#include "services/inputRouter.h"
#include "services/sounds.h"

/// The player's character walks where the player steers it.
namespace game {

void characterInput::setupInput(float maxSwimBreath) {
    swimPerformance_ = currentSwimPerformance_ = maxSwimBreath;
}
void characterInput::onDisable() {
    swimmer::onDisable();
    hasJetPack = false;
    closeParachute();
    if (gasps_) seeClearly();
    auto* run = find<game::gameManager>("gameManager");
    if (run && platform::isMine(object())) run->swimBalkje.show(false);
}

void characterInput::onEnable() {
    currentSwimPerformance_ = swimPerformance_;
    if (platform::isMine(object())) run(watchProgress());
}

void characterInput::onFrame() {
    if (!platform::isMine(object()) || cowboyEvent || characterDisabled) return;
    breathe();
    object().setLayer(isInWater || exitWater ? swimming : character);
    if (!isInWater) speed = platform::lerp(speed, maxSpeed, std::min(engine().clock.frameTime(), 1.0f));
    if (isAutoWalking)
        walkToSelectedCar();
    else if (isAtDoor())
        lineUp();
    else if (canTurn && (isInWater || !isJumpingWater) && !exitWater)
        steer();
    if (!object().isActive()) return;  // it has just sat down
    if (scene().isMatch) hunt();
    const float walks = pace();
    if (!fly(walks)) go(object().forward() * walks);
    if (auto* moves = animator()) {
        moves->setFloat("Speed", walks * 1.05f);
        moves->setBool("boxes", canBox);
    }
}

void characterInput::onPhysicsStep() {
    if (!platform::isMine(object()) || cowboyEvent || characterDisabled) return;
    keepInWorld();
    lookAhead();
}

// --- breath

/// Out of it, a swimmer loses a heart each second. On land it comes back slowly.
void characterInput::breathe() {
    constexpr float heartEach = 1;  // s
    const float time = engine().clock.frameTime();
    if (isInWater) {
        currentSwimPerformance_ = std::max(0.0f, currentSwimPerformance_ - (isCop ? 0.25f : 1) * time);
        airless_ = currentSwimPerformance_ > 0 ? 0 : airless_ + time;
    } else {
        const float recovery = scene().isMatch ? 1 / 6.0f : 0.5f;
        currentSwimPerformance_ = std::min(swimPerformance_, currentSwimPerformance_ + recovery * time);
        airless_ = 0;
    }
    if (!gameManager) return;
    showBreath();
    if (airless_ <= heartEach) return;
    airless_ -= heartEach;
    gameManager->removeHearth(false, true);
}

/// The last of it makes its bar throb and the picture dark at the corners, which clear once he is out.
void characterInput::showBreath() {
    constexpr float low = 5, clears = 0.5f, throbs = 1;  // s, 1/s, s
    const LayoutField& bar = find<game::gameManager>("gameManager")->swimBalkje;
    bar.show(isInWater);
    bar.value(currentSwimPerformance_ / swimPerformance_);
    platform::ScreenEffect* seen = corners();
    if (!seen) return;
    if (!isInWater || currentSwimPerformance_ >= low) {
        if (!gasps_) return;
        seen->intensity -= clears * engine().clock.frameTime();
        if (seen->intensity <= (usualCorners_.on ? usualCorners_.intensity : 0)) seeClearly();
        return;
    }
    if (!std::exchange(gasps_, true)) usualCorners_ = *seen;
    *seen = {true, (low - currentSwimPerformance_) * 0.08f};
    if (engine().clock.now() < nextThrob_) return;
    nextThrob_ = engine().clock.now() + throbs;
    bar.trigger("throb");
}

void characterInput::seeClearly() {
    gasps_ = false;
    if (platform::ScreenEffect* seen = corners()) *seen = usualCorners_;
}

platform::ScreenEffect* characterInput::corners() const {
    auto* eye = find<platform::Camera>("MainCamera");
    return eye ? &eye->effects.vignette : nullptr;
}

void characterInput::climbsOut() {
    if (currentSwimPerformance_ <= 0) playSound(scene(), gender ? "zuchtF" : "zuchtM");
}

// --- by keys or stick it goes where they point; by finger it runs all the time, and is only turned

void characterInput::steer() {
    const auto* router = find<inputRouter>("controllerManager");
    if (!router || !router->hasUsedController) return steerByTouch();
    const vec3 way = targetPosition - object().position();
    if (inputMultiplier <= 0.1f || (way.x == 0 && way.z == 0)) return;
    const float part = std::min(10 * engine().clock.frameTime(), 1.0f);
    object().setRotation(platform::yawRotation(platform::lerpAngle(object().angles().y, platform::yawOf(way), part)));
}

void characterInput::steerByTouch() {
    inputMultiplier = 1;
    const auto touches = engine().interface.freeFingers();
    if (touches.empty()) return;
    constexpr float turning = 360;  // degrees/s
    const float middle = static_cast<float>(engine().device.screenWidth() / 2), place = touches[0].position.x;
    const float side = place < middle ? -1.0f : place > middle ? 1.0f : 0.0f;
    object().setRotation(platform::yawRotation(object().angles().y + side * turning * engine().clock.frameTime()));
}

float characterInput::pace() const {
    constexpr float hunting = 5.6f;  // units/s, at which he can shoot
    if (isAtDoor() || (scene().isMatch && gameManager && gameManager->isGameOver)) return 0;
    return isHunting_ && inputMultiplier > 0 ? hunting : speed * inputMultiplier;
}

/// Online, police who come near somebody wanted slow down and shoot as they run.
void characterInput::hunt() {
    constexpr float near = 2.5f, lost = 4;  // half of the units to him
    const auto* roles = isCop && !isAutoWalking && !isInWater ? find<arrowManager>("arrowManager") : nullptr;
    isHunting_ = roles && (isHunting_ ? roles->minEnemyDistance < lost
                                      : roles->minEnemyDistance < near && !roles->closestIsWantedItem());
    if (auto* moves = animator()) moves->setBool("isRoyale", isHunting_);
}

// --- the world can't lose it

/// Who fell through the ground comes up in a cell nearby, in turns along z and x.
void characterInput::keepInWorld() {
    constexpr float floor = -2.5f, ceiling = 15, cell = 8;  // units
    vec3 place = object().position();
    if (place.y < floor) {
        place += wasRescuedAhead_ ? vec3(cell, 0, 0) : vec3(0, 0, cell);
        wasRescuedAhead_ = !wasRescuedAhead_;
        object().setPosition({place.x, 0.6f, place.z});
        moveDirection.y = 0;
    } else if (place.y > ceiling) {
        object().setPosition({place.x, ceiling, place.z});
    }
}

/// Whoever runs against a wall for some seconds steps back from it.
Routine characterInput::watchProgress() {
    constexpr float step = 1;  // units
    vec3 before = object().position();
    for (int standstills = 0;;) {
        co_await seconds(1);
        if (cowboyEvent || isClimbing || characterDisabled) continue;
        const vec3 last = std::exchange(before, object().position());
        const bool wantsToMove = isAutoWalking || inputMultiplier > 0.1f;
        standstills = wantsToMove && glm::distance(before, last) < step ? standstills + 1 : 0;
        if (standstills <= 2) continue;
        controller()->move(object().forward() * -step);  // never into what stands behind him
        standstills = 1;
    }
}

}  // namespace game
