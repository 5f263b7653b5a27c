#include "run/playerHearts.h"

#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "managers/cameraScript.h"
#include "managers/dontDestroyV2.h"
#include "managers/gameManager.h"
#include "managers/networkMainData.h"
#include "platform/render/camera.h"
#include "platform/widgets/graphic.h"
#include "services/soundManager.h"
#include "services/translate.h"

namespace game {

void playerHearts::setHealthLevel(int level) {
    const auto& icons = hearths->children();
    for (size_t i = 0; i < icons.size(); ++i) icons[i]->setActive(static_cast<int>(i) < level);
    if (auto* match = scene().isMatch ? onlinePart<networkMainData>(scene()) : nullptr) match->setMyCharHealth(level);
}

void playerHearts::addHearth() {
    if (currentHealth > 9) return;
    setHealthLevel(++currentHealth);
}

void playerHearts::resetCharHealth() {
    const SceneObject* character = get<gameManager>()->playerCharacter;
    if (const auto* person = character ? character->get<setupPerson>() : nullptr)
        currentHealth = static_cast<int>(person->publicMaxHealth);
    setHealthLevel(currentHealth);
}

void playerHearts::removeHearth(bool forceRemove) {
    const auto* run = get<gameManager>();
    if (run->Person || run->invinsible) return;
    const double now = engine().clock.now();
    if (!forceRemove && now - lastHearthTime <= 2) return;

    this->run(ouchVignette());
    engine().device.haptic(platform::Haptic::heavy);
    setHealthLevel(--currentHealth);
    if (currentHealth < 1) loseAll();
    lastHearthTime = now;
}

/// In a match the run goes on without him for a while, and his role stays where he fell.
void playerHearts::loseAll() {
    auto* run = get<gameManager>();
    run->gameOver(translatedNow(engine(), 17, "done"));
    auto* character = run->playerCharacter ? run->playerCharacter->get<characterInput>() : nullptr;
    if (character && scene().isMatch && run->isGameOver) character->makeRagdoll(true);
}

/// The picture turns red for a heartbeat.
Routine playerHearts::ouchVignette() {
    const auto* run = get<gameManager>();
    auto* camera = run->cameraPlayer ? run->cameraPlayer->get<platform::Camera>() : nullptr;
    if (!camera) co_return;
    auto* sounds = find<soundManager>("soundManager");
    platform::ScreenEffect& hurt = camera->effects.hurt;
    hurt = {true, 0};
    if (sounds) sounds->playSingle("hearth1", 1);
    constexpr float peak = 0.3f, speed = 3;  // per s
    while (hurt.intensity < peak) {
        hurt.intensity += speed * engine().clock.frameTime();
        co_await endOfFrame();
    }
    while (hurt.intensity > 0) {
        hurt.intensity -= speed * engine().clock.frameTime();
        co_await endOfFrame();
    }
    hurt = {false, 0};
    if (sounds) sounds->playSingle("hearth2", 1);
}

Routine playerHearts::fadeHearths(float target) {
    for (float shown = 1 - target; shown != target;) {
        co_await endOfFrame();
        shown = platform::moveTowards(shown, target, 2 * engine().clock.frameTime());
        for (SceneObject* icon : hearths->children())
            if (auto* picture = icon->get<platform::Graphic>()) picture->colour = vec4(1, 1, 1, shown);
    }
}

void playerHearts::showFor(bool onFoot) {
    endRoutine(hearthFade);
    hearthFade = run(fadeHearths(onFoot ? 1 : 0));
}

}  // namespace game
