/*
 * Swaps the sprite between two looks; each swap draws the wait for the next, 0.3 to 0.5 s, so that
 * several stars drift apart.
 */
#include "police/policeLightScriptGui.h"

#include "platform/widgets/spriteImage.h"

namespace game {

void policeLightScriptGui::onCreate() {
    switchLight();
}

void policeLightScriptGui::turnAlien() {
    redLight = alien1;
    blueLight = alien2;
}

void policeLightScriptGui::switchLight() {
    if (auto* image = get<platform::SpriteImage>()) image->sprite = switchOn_ ? redLight : blueLight;
    switchOn_ = !switchOn_;
    delay(&policeLightScriptGui::switchLight, engine().random.range(0.3f, 0.5f));
}

}  // namespace game
