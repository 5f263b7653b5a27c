/*
 * Keeps health on foot as the number currentHealth and mirrors it in the icons through
 * setHealthLevel, which only draws. Damage enters by removeHearth, which starts the vignette and,
 * once nothing is left, goes on to loseLastHearth and so to gameOver. The vignette, the fade and
 * the vibration are routines that spread their work over frames by the engine's clock.
 */
#include "avatar/characterInput.h"
#include "managers/cameraScript.h"
#include "managers/gameManager.h"
#include "managers/networkMainData.h"
#include "platform/render/camera.h"
#include "platform/widgets/graphic.h"
#include "services/soundManager.h"
#include "services/translate.h"
#include "vehicles/setupPerson.h"

/// The player's health on foot: a row of hearts.
namespace game {

void gameManager::setHealthLevel(int level) {
    const auto& icons = hearths->children();
    // The cast keeps the comparison signed: level 3 shows icons 0 to 2, and a level of -1 hides
    // all of them instead of showing all.
    for (size_t i = 0; i < icons.size(); ++i) icons[i]->setActive(static_cast<int>(i) < level);
}

void gameManager::addHearth() {
    // Health stops at 10: from 9 it still rises, at 10 the call does nothing.
    if (currentHealth > 9) return;
    setHealthLevel(++currentHealth);
}

void gameManager::resetCharHealth() {
    if (playerCharacter)
        if (const auto* person = playerCharacter->get<setupPerson>())
            currentHealth = static_cast<int>(person->publicMaxHealth);
    setHealthLevel(currentHealth);
}

void gameManager::removeHearth(bool forceRemove, bool fromLocal) {
    if (!fromLocal || cantRemoveHearth || invinsible) return;
    const float now = static_cast<float>(engine().clock.now());
    // forceRemove skips this pause of 2 s but not the guards above. Hits ignored here leave
    // lastHearthTime alone, so they don't lengthen the pause.
    if (!forceRemove && now - lastHearthTime <= 2) return;

    run(ouchVignette(true));
    engine().device.haptic(platform::Haptic::heavy);
    setHealthLevel(--currentHealth);
    if (currentHealth < 1) loseLastHearth();
    lastHearthTime = now;
}

void gameManager::loseLastHearth() {
    gameOver(translatedNow(engine(), 17, "done"));
    if (!playerCharacter) return;
    if (auto* character = playerCharacter->get<characterInput>()) {
        character->makeRagdoll(true);
        character->addDrag();
    }
}

Routine gameManager::ouchVignette(bool hearthSound) {
    auto* camera = cameraPlayer ? cameraPlayer->get<platform::Camera>() : nullptr;
    if (!camera) co_return;
    platform::ScreenEffect& hurt = camera->effects.hurt;
    hurt = {true, 0};
    if (hearthSound && soundManager) soundManager->playSingle("hearth1", 1);
    constexpr float peak = 0.3f, speed = 3;  // per s
    // At 3 per second the way to 0.3 takes about 0.1 s, and the way back as long.
    while (hurt.intensity < peak) {
        hurt.intensity += speed * engine().clock.frameTime();
        co_await endOfFrame();
    }
    while (hurt.intensity > 0) {
        hurt.intensity -= speed * engine().clock.frameTime();
        co_await endOfFrame();
    }
    hurt = {false, 0};
    if (hearthSound && soundManager) soundManager->playSingle("hearth2", 1);
}

/// Fades the hearts in (1) or out (0); a later fade takes over from the one that runs.
Routine gameManager::fadeHearths(float target) {
    // Starts at the opposite end, so target must be 0 or 1; at 2 per second the fade lasts half a
    // second.
    for (float shown = 1 - target; shown != target;) {
        co_await endOfFrame();
        shown = platform::moveTowards(shown, target, 2 * engine().clock.frameTime());
        for (SceneObject* icon : hearths->children())
            if (auto* picture = icon->get<platform::Graphic>()) picture->colour = vec4(1, 1, 1, shown);
    }
}

void gameManager::bigExplosionVibrate() {
    run(bigVibRoutine());
}

Routine gameManager::bigVibRoutine() {
    using platform::Haptic;
    // The wait stands in the loop's header, so continue passes through it too.
    for (float time = 0, lastPulse = 0; time < 0.5f; co_await endOfFrame()) {
        time += engine().clock.frameTime();
        if (time - lastPulse <= 0.025f) continue;
        engine().device.haptic(time < 0.1f ? Haptic::heavy : time < 0.2f ? Haptic::medium : Haptic::light);
        lastPulse += 0.025f;
    }
}

}  // namespace game
