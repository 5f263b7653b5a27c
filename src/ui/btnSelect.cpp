/*
 * Ties a key's press, refusal and release to sounds and to the run's permission to start. A press
 * of either kind withdraws that permission, and release or disabling gives it back. A refused
 * press also starts a shake that each frame winds down.
 */
#include "ui/btnSelect.h"

#include <cmath>

#include "platform/widgets/selectable.h"
#include "run/gameManager.h"
#include "services/sounds.h"

namespace game {

namespace {

constexpr float shakeLasts = 0.3f;  // s
constexpr float shakeAngle = 4;     // degrees
constexpr float shakeSpeed = 50;    // radians a second

}  // namespace

void btnSelect::onCreate() {
    auto* key = get<platform::Selectable>();
    if (!key) return;
    key->press.listen([this](const platform::Value&) { onBtnSelect(); });
    key->refused.listen([this](const platform::Value&) { onBtnSelectError(); });
    key->release.listen([this](const platform::Value&) { onBtnRelease(); });
}

void btnSelect::onBtnSelect() {
    holdRun(true);
    playTagged(scene(), "btnPress");
}

void btnSelect::onBtnSelectError() {
    holdRun(true);
    playTagged(scene(), "btnPressError");
    shaking_ = shakeLasts;
}

void btnSelect::onBtnRelease() {
    holdRun(false);
    playTagged(scene(), "btnRelease");
}

void btnSelect::onFrame() {
    if (shaking_ <= 0) return;
    // Real time, so the shake does not depend on the game's time scale. Ending at exactly 0 leaves
    // the key upright.
    shaking_ = std::max(shaking_ - engine().clock.realFrameTime(), 0.0f);
    // The swing fades with the time left: up to 4 degrees at first, up to 2 with 0.15 s to go.
    const float angle = shakeAngle * shaking_ / shakeLasts * std::sin(shaking_ * shakeSpeed);
    object().setLocalRotation(platform::rotationOf(0, 0, angle));
}

void btnSelect::onDisable() {
    // Only if held: otherwise a vanishing key would permit a start while another is still pressed.
    if (isHeld_) holdRun(false);
}

void btnSelect::holdRun(bool on) {
    isHeld_ = on;
    if (auto* run = find<gameManager>("gameManager")) run->canStart = !on;
}

}  // namespace game
