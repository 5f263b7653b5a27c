/*
 * Runs one of two light patterns, each a pair of methods that call each other through delay(), and
 * fades the siren on request. Enabling first cancels what is still pending, since a second chain
 * beside the first would upset the rhythm. Both patterns switch their lamps through show().
 */
#include "police/policeLightsScript.h"

#include "core/run.h"
#include "platform/audio/audioSource.h"
#include "platform/render/light.h"

namespace game {

namespace {
constexpr float turnLasts = 0.35f, flashLasts = 0.05f;  // s
constexpr int flashes = 10;                             // of one colour, lit and dark ones
constexpr float fadePerSecond = 2;                      // of the siren's volume
}  // namespace

void policeLightsScript::onEnable() {
    const auto* run = find<Run>("gameManager");
    auto* siren = get<platform::AudioSource>();
    if (siren && run && run->isGameOver && !scene().isMatch) siren->volume = 0;  // the others have faded
    cancelDelayed();
    swatLights ? flashLeft() : blueOn();
}

void policeLightsScript::onStart() {
    if (!lightsOFF) return;
    for (const auto* lights : {&red, &blue})
        for (const auto& light : *lights) light->intensity = 0;
}

void policeLightsScript::show(const std::vector<Ref<SceneObject>>& lamps, bool on) {
    // The chain of delays runs on while this is off, so the lamps fall in with the rhythm again
    // once it is on.
    if (!lightsEnabled) return;
    for (const auto& lamp : lamps)
        if (lamp) lamp->setActive(on);
}

void policeLightsScript::blueOn() {
    delay(&policeLightsScript::redOn, turnLasts);
    show(redLight, false);
    show(blueLight, true);
}

void policeLightsScript::redOn() {
    delay(&policeLightsScript::blueOn, turnLasts);
    show(redLight, true);
    show(blueLight, false);
}

void policeLightsScript::flash(const std::vector<Ref<SceneObject>>& lamps, const std::vector<Ref<SceneObject>>& dark) {
    show(dark, false);
    show(lamps, lightToggle_);
    lightToggle_ = !lightToggle_;
    swatCounter_ = (swatCounter_ + 1) % flashes;
}

/// The last flash of one side is the first of the other.
void policeLightsScript::flashLeft() {
    flash(redLight, blueLight);
    // The tenth call hands over to the other side without a wait, so a side lasts nine waits of
    // 0.05 s, or 0.45 s.
    swatCounter_ > 0 ? delay(&policeLightsScript::flashLeft, flashLasts) : flashRight();
}

void policeLightsScript::flashRight() {
    flash(blueLight, redLight);
    swatCounter_ > 0 ? delay(&policeLightsScript::flashRight, flashLasts) : flashLeft();
}

void policeLightsScript::fadeSound() {
    if (object().isActive()) run(fadeSiren());
}

Routine policeLightsScript::fadeSiren() {
    Ref<platform::AudioSource> siren = get<platform::AudioSource>();
    while (siren && siren->volume > 0) {
        // At 2 a second, a volume of 1 is gone in about 0.5 s; max() makes it end at exactly 0,
        // which stops the loop.
        siren->volume = std::max(0.0f, siren->volume - fadePerSecond * engine().clock.frameTime());
        co_await endOfFrame();
    }
}

}  // namespace game
