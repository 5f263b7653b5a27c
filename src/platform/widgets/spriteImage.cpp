#include "platform/widgets/spriteImage.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/widgets/painter.h"
#include "platform/widgets/rectTransform.h"

namespace platform {

namespace {

/// The sprite with its border as it is and its middle stretched.
void paintSliced(Painter& painter, const Rect& place, const vec4& colour, const Sprite& sprite) {
    vec2 pixels(sprite.texture->image().width, sprite.texture->image().height);
    float edge = std::min({sprite.border / sprite.scale, place.size().x / 2, place.size().y / 2});
    vec2 part = vec2(sprite.border) / pixels;
    const std::array across = {place.min.x, place.min.x + edge, place.max.x - edge, place.max.x};
    const std::array down = {place.max.y, place.max.y - edge, place.min.y + edge, place.min.y};
    const std::array u = {0.0f, part.x, 1 - part.x, 1.0f}, v = {0.0f, part.y, 1 - part.y, 1.0f};
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x)
            if (across[x + 1] > across[x] && down[y] > down[y + 1])
                painter.rectangle({{across[x], down[y + 1]}, {across[x + 1], down[y]}}, colour, sprite.texture,
                                  {{u[x], v[y]}, {u[x + 1], v[y + 1]}});
}

/// Clockwise from the top, so far as `amount` says.
void paintRadial(Painter& painter, const Rect& place, const vec4& colour, const std::shared_ptr<Texture>& texture,
                 float amount) {
    constexpr std::array turns = {0.0f, 0.125f, 0.375f, 0.625f, 0.875f, 1.0f};  // top, corners, top
    std::vector<vec2> corners{place.centre()}, onTexture{{0.5f, 0.5f}};
    auto add = [&](float turn) {
        vec2 direction(std::sin(turn * 360 * degreesToRadians), std::cos(turn * 360 * degreesToRadians));
        direction /= std::max(std::abs(direction.x), std::abs(direction.y));
        corners.push_back(place.centre() + direction * place.size() * 0.5f);
        onTexture.push_back({0.5f + direction.x / 2, 0.5f - direction.y / 2});
    };
    for (float turn : turns)
        if (turn < amount) add(turn);
    add(amount);
    painter.fan(corners, onTexture, colour, texture);
}

}  // namespace

void SpriteImage::paint(Painter& painter) {
    const SpritePtr& shown = stateSprite ? stateSprite : sprite;
    Rect place = rect().local();
    if (shown && keepShape) {
        vec2 size = shown->size();
        size *= std::min(place.size().x / size.x, place.size().y / size.y) / 2;
        place = {place.centre() - size, place.centre() + size};
    }
    float amount = fill == Fill::none ? 1 : std::clamp(fillAmount, 0.0f, 1.0f);
    if (amount <= 0) return;
    auto texture = shown ? shown->texture : nullptr;
    auto paintOnce = [&](const Rect& place, const vec4& colour) {
        if (fill == Fill::radial && amount < 1)
            paintRadial(painter, place, colour, texture, amount);
        else if (fill == Fill::horizontal && amount < 1)
            painter.rectangle({place.min, {place.min.x + place.size().x * amount, place.max.y}}, colour, texture,
                              {{0, 0}, {amount, 1}});
        else if (shown && shown->border > 0)
            paintSliced(painter, place, colour, *shown);
        else
            painter.rectangle(place, colour, texture);
    };
    if (outline > 0) paintOnce({place.min - outline, place.max + outline}, outlineColour);
    paintOnce(place, colour * stateTint);
}

}  // namespace platform
