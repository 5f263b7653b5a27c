#pragma once

#include <functional>
#include <vector>

#include "platform/math.h"
#include "platform/widgets/sprite.h"

namespace content {

using platform::vec2;

/// A colour as 0xRRGGBB.
using Ink = unsigned;
constexpr platform::Colour colourOf(Ink ink, uint8_t alpha = 255) {
    return {static_cast<uint8_t>(ink >> 16), static_cast<uint8_t>(ink >> 8), static_cast<uint8_t>(ink), alpha};
}

/// A picture made of plain shapes, each over the ones before, with a dark rim around all of them together.
/// Places are given in units from the bottom left, y up; an icon is 100 by 100.
class Drawing {
public:
    explicit Drawing(vec2 size = vec2(100)) : size_(size) {}

    Drawing& disc(vec2 centre, float radius, Ink ink);
    Drawing& ring(vec2 centre, float radius, float width, Ink ink);
    Drawing& box(vec2 from, vec2 to, float corner, Ink ink);
    /// A line through these points with round ends.
    Drawing& line(std::vector<vec2> points, float width, Ink ink);
    /// A piece of a ring. Degrees, clockwise from the top.
    Drawing& arc(vec2 centre, float radius, float from, float to, float width, Ink ink);
    /// A filled shape; its corners are rounded outwards.
    Drawing& shape(std::vector<vec2> corners, float corner, Ink ink);
    Drawing& star(vec2 centre, float radius, Ink ink, int points = 5, float inner = 0.5f);

    /// `shading`: how much lighter the top is than the bottom. `rim`: width, 0 for none.
    platform::Image draw(float pixelsPerUnit, float rim = 5, float shading = 0.25f, Ink rimInk = 0x12173A) const;

private:
    struct Shape {
        std::function<float(vec2)> distance;  // from its edge, negative inside
        Ink ink;
        vec2 from, to;  // it lies within these corners
    };
    Drawing& add(Ink ink, vec2 from, vec2 to, std::function<float(vec2)> distance);

    vec2 size_;
    std::vector<Shape> shapes_;
};

}  // namespace content
