/*
 * Samples the gradient into a one-pixel-high texture at start and gives it as a sprite to the
 * picture on the same object.
 */
#include "older/GradSprite.h"

#include <cmath>

#include "platform/widgets/spriteImage.h"

namespace game {

void GradSprite::onStart() {
    constexpr int width = 64;
    tex = std::make_shared<platform::Texture>(width, 1);
    tex->repeat = false;
    // The samples run from 0 to 63/64, so the colour at exactly 1 is not taken.
    for (int i = 0; i < width; ++i) {
        vec3 colour = glm::clamp(gradient.at(static_cast<float>(i) / width), vec3(0), vec3(1)) * 255.0f;
        auto part = [](float value) { return static_cast<uint8_t>(std::lround(value)); };
        tex->edit().at(i, 0) = {part(colour.r), part(colour.g), part(colour.b), 255};
    }
    if (auto* picture = get<platform::SpriteImage>()) picture->sprite = platform::spriteOf(tex);
}

}  // namespace game
