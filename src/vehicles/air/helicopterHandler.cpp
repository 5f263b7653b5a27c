#include "vehicles/air/helicopterHandler.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/network/networkView.h"
#include "vehicles/air/rotors.h"
#include "vehicles/healthManager.h"

namespace game {

namespace {
constexpr float steerAngle = 15;
constexpr float shielded = 3;     // s after lift-off without damage
constexpr float staysFor = 2;     // s after lift-off before braking lets the player out
constexpr float lostBeyond = 80;  // units
}  // namespace

// --- in and out

void helicopterHandler::enter() {
    aircraftHandler::enter();
    auto* health = get<healthManager>();
    if (!health) return;
    health->heliAvoidDmg = true;
    cancelDelayed(&helicopterHandler::canTakeDamage);
    delay(&helicopterHandler::canTakeDamage, shielded);
}

void helicopterHandler::canTakeDamage() {
    if (auto* health = get<healthManager>()) health->heliAvoidDmg = false;
}

// --- each frame

void helicopterHandler::onFrame() {
    if (!platform::isMine(object())) return keepRotorsTurning();
    if (!characterInCar && !goingDown) return;
    if (isLeftBehind()) return object().setActive(false);
    brake = false;
    steerSpeed_ = 0;
    inAir = height() >= landed;
    if (goingDown) return comeDown();
    hasLift |= rotors->share() == 1;
    if (hasLift && !usesKeys()) steerByTouch();
}

/// Of a helicopter that another player flies, the place alone is known.
void helicopterHandler::keepRotorsTurning() {
    constexpr float surelyFlies = 3;
    rotors->setSpeed(height() > surelyFlies ? rotors->full : 0);
}

bool helicopterHandler::isLeftBehind() const {
    const SceneObject* player = manager() ? manager()->controlled() : nullptr;
    return player && !scene().isMatch && glm::distance(player->position(), object().position()) > lostBeyond;
}

// --- the player's hands

/// Whoever presses a button with his first finger does nothing else.
void helicopterHandler::steerByTouch() {
    const auto all = engine().input.touches(), touches = engine().interface.freeFingers();
    if (!all.empty() && (touches.empty() || touches[0].finger != all[0].finger)) return;
    if (isMatchOver() || touches.size() > 1) return sink(static_cast<float>(touches.size()));
    climb();
    if (touches.empty()) return;
    const float aside = touches[0].position.x - static_cast<float>(engine().device.screenWidth() / 2);
    if (aside != 0) steerSpeed_ = std::copysign(steerAngle, aside);
}

void helicopterHandler::usePedals(bool, bool isBraking) {
    if (!hasLift || goingDown) return;
    isBraking || isMatchOver() ? sink() : climb();
}

/// Who steers as well climbs and sinks twice as fast.
void helicopterHandler::steerAlternative(float inputAmount, bool isBraking) {
    usePedals(false, isBraking);
    if (!isBraking && !isMatchOver()) steerSpeed_ = inputAmount < 0 ? -steerAngle : steerAngle;
}

/// Alone, nothing brings it down.
bool helicopterHandler::isMatchOver() const {
    return scene().isMatch && isRunOver();
}

void helicopterHandler::sink(float fingers) {
    descend(fingers);
    steerSpeed_ = 0;
    const float flownFor = static_cast<float>(engine().clock.now()) - timer;
    if (inAir || flownFor < staysFor || isMatchOver()) return;
    if (Run* run = manager()) run->exitCar();
    targetHeight = landed;
}

// --- each physics step

void helicopterHandler::onPhysicsStep() {
    if (!hasLift || isInWater()) return;
    isTooLow() ? lift(motorForce) : carry();
    const float power = motorForce + (isCopRoyale ? royaleExtraCopPower : 0);
    const float force = height() / 3 * (brake ? -motorForce * speedAhead() / 10 : power);
    push(force);
    tilt(platform::lerp(heliAngleForward, 3 * force / motorForce, 0.5f * platform::Clock::physicsStep));
    turn(steerSpeed_ * 1400);
}

}  // namespace game
