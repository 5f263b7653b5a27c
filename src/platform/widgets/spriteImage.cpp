/*
 * Chooses the sprite and its rectangle, then paints once or, with an outline, twice by one of
 * three ways: a fan for a partly filled circle, nine slices for a sprite with a border, or a
 * single rectangle. The helpers work out matching points in the widget, where y runs upwards, and
 * in the texture, where it runs downwards.
 */
#include "platform/widgets/spriteImage.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/widgets/painter.h"
#include "platform/widgets/rectTransform.h"

namespace platform {

namespace {

/// The sprite with its border as it is. The middle is drawn from a single line of pixels: squeezed, it would show a
/// coarser copy of the texture beside the border.
void paintSliced(Painter& painter, const Rect& place, const vec4& colour, const Sprite& sprite) {
    vec2 pixels(sprite.texture->image().width, sprite.texture->image().height);
    // In a small widget the border shrinks to half the shorter side: 16 pixels at scale 2 would be
    // 8 units, but a height of 10 allows 5. The middle then has no height and is left out below.
    float edge = std::min({sprite.border / sprite.scale, place.size().x / 2, place.size().y / 2});
    vec2 part = vec2(sprite.border) / pixels;
    struct Slice {
        float from, to;          // in the widget
        float partFrom, partTo;  // in the texture
    };
    const Slice across[] = {{place.min.x, place.min.x + edge, 0, part.x},
                            {place.min.x + edge, place.max.x - edge, 0.5f, 0.5f},
                            {place.max.x - edge, place.max.x, 1 - part.x, 1}};
    // Rows go from the top down, so here `from` is the larger y, while the texture parts rise from
    // 0.
    const Slice down[] = {{place.max.y, place.max.y - edge, 0, part.y},
                          {place.max.y - edge, place.min.y + edge, 0.5f, 0.5f},
                          {place.min.y + edge, place.min.y, 1 - part.y, 1}};
    for (const Slice& y : down)
        for (const Slice& x : across)
            if (x.to > x.from && y.from > y.to)
                painter.rectangle({{x.from, y.to}, {x.to, y.from}}, colour, sprite.texture,
                                  {{x.partFrom, y.partFrom}, {x.partTo, y.partTo}});
}

/// Clockwise from the top, so far as `amount` says.
void paintRadial(Painter& painter, const Rect& place, const vec4& colour, const std::shared_ptr<Texture>& texture,
                 float amount) {
    // The fan needs a point at each corner it passes, or its straight edge would cut the corner
    // off. An amount of 0.25 gives the top, the upper right corner and the middle of the right
    // edge.
    constexpr std::array turns = {0.0f, 0.125f, 0.375f, 0.625f, 0.875f, 1.0f};  // top, corners, top
    std::vector<vec2> corners{place.centre()}, onTexture{{0.5f, 0.5f}};
    auto add = [&](float turn) {
        vec2 direction(std::sin(turn * 360 * degreesToRadians), std::cos(turn * 360 * degreesToRadians));
        // Dividing by the larger part moves the point from the circle to the edge of a square: an
        // eighth of a turn becomes (1, 1), a corner. Stretching by the size afterwards keeps
        // corners on corners in any rectangle.
        direction /= std::max(std::abs(direction.x), std::abs(direction.y));
        corners.push_back(place.centre() + direction * place.size() * 0.5f);
        onTexture.push_back({0.5f + direction.x / 2, 0.5f - direction.y / 2});
    };
    // Strictly less, because the end point is added after the loop and would otherwise come twice
    // at a corner.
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
        // Gives half the final size: a sprite of 100 by 50 in a place of 80 by 80 is scaled by
        // 0.8, and the halves are 40 and 20.
        size *= std::min(place.size().x / size.x, place.size().y / size.y) / 2;
        place = {place.centre() - size, place.centre() + size};
    }
    float amount = fill == Fill::none ? 1 : std::clamp(fillAmount, 0.0f, 1.0f);
    if (amount <= 0) return;
    auto texture = shown ? shown->texture : nullptr;
    auto paintOnce = [&](const Rect& place, const vec4& colour) {
        // A full circle takes the other ways, so a bordered sprite has its border unstretched only
        // at amount 1.
        if (fill == Fill::radial && amount < 1)
            paintRadial(painter, place, colour, texture, amount);
        else if (shown && shown->border > 0)
            paintSliced(painter, place, colour, *shown);
        else
            painter.rectangle(place, colour, texture);
    };
    // The outline is the same shape, larger by its width on each side and painted first, so that
    // only its rim stays visible. The state's tint does not touch it.
    if (outline > 0) paintOnce({place.min - outline, place.max + outline}, outlineColour);
    paintOnce(place, colour * stateTint);
}

}  // namespace platform
