/*
 * Alternates a key between red and plain, with the phase taken from the real clock. Enabling it
 * puts the plain face on, whatever it showed before.
 */
#include "ui/blinkingKey.h"

#include <cmath>

#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"

namespace game {

void blinkingKey::onFrame() {
    constexpr double period = 0.55;  // s; by the clock, so that all keys blink together
    const bool red = std::fmod(engine().clock.realNow(), 2 * period) >= period;
    if (red != isRed_) show(red);
}

void blinkingKey::show(bool red) {
    // Noted even if a widget is absent, so the next try waits for the next change of colour.
    isRed_ = red;
    auto* key = get<platform::Selectable>();
    auto* face = get<platform::SpriteImage>();
    if (!key || !face) return;
    platform::Sprites& sprites = engine().interface.sprites;
    const std::string look = red ? "buttonRed" : plainFace_;
    face->sprite = sprites.find(look);
    // The four looks are found by suffix, so each face needs sprites of these names.
    key->looks = {sprites.find(look + ".highlighted"), sprites.find(look + ".pressed"),
                  sprites.find(look + ".selected"), sprites.find(look + ".disabled")};
}

}  // namespace game
