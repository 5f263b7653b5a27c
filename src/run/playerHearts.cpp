/*
 * Counts the player's hearts on foot, shows them as two rows of icons and plays out a loss. The
 * methods here that change the count hand it on to setHealthLevel, which sets the icons and, in a
 * match, reports the level. A loss starts the red flash and the blinking as routines that run on
 * over later frames, and the last heart leads to loseAll. lastHearthTime_ links them: it holds off
 * the next loss and tells the blinking when to end.
 */
#include "run/playerHearts.h"

#include <algorithm>

#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "core/match.h"
#include "core/onlinePart.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "platform/widgets/graphic.h"
#include "run/gameManager.h"
#include "services/sounds.h"

namespace game {

namespace {
constexpr double grace = 2;  // s after a loss in which no other follows
}

void playerHearts::setHealthLevel(int level) {
    // The most hearts since the level was last 0 decides how many empty places show: after 5 at
    // most, a level of 3 lights hearts 0 to 2 and the lost places 3 and 4. Level 0 forgets the
    // most, so both rows go dark.
    mostHearths_ = level > 0 ? std::max(mostHearths_, level) : 0;
    const auto show = [](const SceneObject& icons, int from, int to) {
        for (int i = 0; SceneObject * icon : icons.children()) {
            icon->setActive(i >= from && i < to);
            ++i;
        }
    };
    show(*hearths, 0, level);
    show(*lostHearths, level, mostHearths_);
    auto* match = scene().isMatch ? onlinePart<Match>(scene()) : nullptr;
    if (match) match->setMyCharHealth(std::max(level, 0));  // who lies there already can be hit again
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
    if (run->isInVehicle() || run->invinsible) return;
    const double now = engine().clock.now();
    // A forced loss skips only this wait, not the two exemptions above. After a loss at 100 s, an
    // unforced one at 102 s is still refused.
    if (!forceRemove && now - lastHearthTime_ <= grace) return;

    // The local `run` hides the component's own run(), hence the this->.
    this->run(ouchVignette());
    showLoss();
    engine().device.haptic(platform::Haptic::heavy);
    setHealthLevel(--currentHealth);
    lastHearthTime_ = now;
    if (currentHealth < 1) return loseAll();
    // A blink under way reads the new loss time and simply lasts longer; a second one could take
    // the bright material for the usual one.
    if (!blinks_) this->run(blink());
}

/// In a match the run goes on without him for a while, and his role stays where he fell.
void playerHearts::loseAll() {
    auto* run = get<gameManager>();
    run->gameOver(RunEnd::done);
    auto* character = run->playerCharacter ? run->playerCharacter->get<characterInput>() : nullptr;
    // gameOver has to come first, as the fall depends on the isGameOver it leaves behind.
    if (character && scene().isMatch && run->isGameOver) character->makeRagdoll(true);
}

/// The picture turns red for a heartbeat.
Routine playerHearts::ouchVignette() {
    auto* camera = find<platform::Camera>("MainCamera");
    if (!camera) co_return;
    platform::ScreenEffect& hurt = camera->effects.hurt;
    hurt = {true, 0};
    playSound(scene(), "hearth1");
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
    playSound(scene(), "hearth2");
}

/// Who watches his character, and not the corner with the hearts, sees there that it was hurt.
void playerHearts::showLoss() {
    const SceneObject* character = get<gameManager>()->playerCharacter;
    const SceneObject* eye = scene().findTagged("MainCamera");
    if (!character || !eye) return;
    const vec3 chest = character->position() + vec3(0, 0.6f, 0), head = chest + vec3(0, 1.2f, 0);
    SceneObject* burst = scene().spawn(engine().resources.load("effects/lostHeart"), chest);
    if (auto* heart = burst ? burst->get<platform::ParticleSystem>() : nullptr)
        heart->emitAt(head, eye->angles(), vec4(1));
}

/// As long as nothing hurts him again, first in red.
Routine playerHearts::blink() {
    const auto skins = [this] {
        return get<gameManager>()->playerCharacter->allInChildren<platform::SkinnedRenderer>(true);
    };
    if (!get<gameManager>()->playerCharacter || skins().empty()) co_return;
    const std::shared_ptr<platform::Material> usual = skins().front()->sharedMaterial();
    // A copy, so that others who share the usual material do not glow too.
    const auto bright = std::make_shared<platform::Material>(*usual);
    bright->emission = {1, 0.2f, 0.15f};
    constexpr float flash = 0.12f, pause = 0.13f;  // s
    blinks_ = true;
    while (engine().clock.now() < lastHearthTime_ + grace) {
        for (auto* skin : skins()) skin->setSharedMaterial(bright);
        co_await seconds(flash);
        for (auto* skin : skins()) skin->setSharedMaterial(usual);
        co_await seconds(pause);
        // Only the first flash is red; from here on the glow is the same in all three colours.
        bright->emission = vec3(0.7f);
    }
    blinks_ = false;
}

Routine playerHearts::fadeHearths(float target) {
    // Starts at the opposite end and takes half a second. target has to be 0 or 1, and the loop
    // ends when moveTowards lands on it exactly.
    for (float shown = 1 - target; shown != target;) {
        co_await endOfFrame();
        shown = platform::moveTowards(shown, target, 2 * engine().clock.frameTime());
        for (const LayoutField* icons : {&hearths, &lostHearths})
            for (SceneObject* icon : (*icons)->children())
                if (auto* picture = icon->get<platform::Graphic>()) picture->colour = vec4(1, 1, 1, shown);
    }
}

void playerHearts::showFor(bool onFoot) {
    // Two fades at once would write different alphas to the same icons.
    endRoutine(hearthFade_);
    hearthFade_ = run(fadeHearths(onFoot ? 1 : 0));
}

}  // namespace game
