#include "content/interface/prizePictures.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <glm/geometric.hpp>

namespace content {

namespace {

using platform::vec2;

/// A white square whose opacity follows from the place, seen from the middle: its edges are 1 away.
platform::SpritePtr veil(int side, const std::function<float(vec2)>& opacity) {
    platform::Image image(side, side, {255, 255, 255, 0});
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const vec2 place = (vec2(x, y) + 0.5f) * (2.0f / static_cast<float>(side)) - 1.0f;
            image.at(x, y).alpha = static_cast<uint8_t>(255 * std::clamp(opacity(place), 0.0f, 1.0f));
        }
    return platform::spriteOf(std::move(image));
}

/// Spikes that point to the middle, so that light seems to break out of it.
float spikes(vec2 place) {
    constexpr float count = 10, begin = 0.42f, width = 0.2f;
    const float turn = 6.2831853f / count, away = glm::length(place);
    const float angle = std::remainder(std::atan2(place.y, place.x), turn);
    const float edge = (away - begin) * width - std::abs(angle) * away;
    return edge * 180;  // sharp, but without steps
}

}  // namespace

void addPrizePictures(platform::Sprites& sprites) {
    sprites.add("glow", [] {
        return veil(128, [](vec2 place) { return std::pow(std::max(0.0f, 1 - glm::length(place)), 1.6f); });
    });
    sprites.add("rays", [] { return veil(512, spikes); });
}

}  // namespace content
