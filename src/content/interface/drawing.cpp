/*
 * Turns a list of plain shapes into an image by measuring distances. Each shape call stores a
 * function that tells how far a point is from the shape's edge, negative inside, with an ink and
 * the corners that bound it; nothing is painted until draw. There each pixel asks the shapes near
 * it for their distance, lays the rim from the smallest one and then the inks in the order in
 * which the shapes were added. Lines carry arcs, and filled outlines carry stars.
 */
#include "content/interface/drawing.h"

#include <algorithm>
#include <cmath>

namespace content {

namespace {

using platform::Colour;
using platform::degreesToRadians;

float toLine(vec2 point, vec2 from, vec2 to) {
    // The nearest place on the line is found as a share of its length, held between 0 and 1 so
    // that points beyond an end measure to that end. Two equal ends would divide by zero, so the
    // share is then 0 and the distance is that to the single point.
    vec2 along = to - from, offset = point - from;
    float length = glm::dot(along, along);
    return glm::length(offset - along * (length > 0 ? std::clamp(glm::dot(offset, along) / length, 0.0f, 1.0f) : 0));
}

/// Lays a colour over a pixel.
void cover(Colour& pixel, Colour ink, float share) {
    if (share <= 0) return;
    if (share >= 1) {
        pixel = ink;
        return;
    }
    // The pixel's colour is not multiplied by its alpha, so the mix is divided by the new alpha,
    // which is above 0 because the share is. White at 0.25 over solid black gives 63.75, rounded
    // to 64, while over a fully clear pixel the ink keeps its colour and only alpha becomes 0.25.
    float below = static_cast<float>(pixel.alpha) / 255 * (1 - share), alpha = share + below;
    auto mix = [&](uint8_t over, uint8_t under) {
        return static_cast<uint8_t>(std::lround((over * share + under * below) / alpha));
    };
    pixel = {mix(ink.red, pixel.red), mix(ink.green, pixel.green), mix(ink.blue, pixel.blue),
             static_cast<uint8_t>(std::lround(alpha * 255))};
}

Colour lit(Ink ink, float factor) {
    Colour colour = colourOf(ink);
    if (factor == 1) return colour;
    auto part = [&](uint8_t value) {  // lighter goes towards white, darker towards black
        // With 100 as the value, 1.125 gives 100 + 155 * 0.125 = 119 and 0.875 gives 87, both cut
        // to whole numbers.
        float lit = factor > 1 ? value + (255 - value) * (factor - 1) : value * factor;
        return static_cast<uint8_t>(std::clamp(lit, 0.0f, 255.0f));
    };
    return {part(colour.red), part(colour.green), part(colour.blue), 255};
}

/// The corners of the rectangle around some points.
std::pair<vec2, vec2> around(const std::vector<vec2>& points, float margin) {
    // Without points the corners stay turned inside out, so no pixel counts as near and the shape
    // is not drawn.
    vec2 from(1e9f), to(-1e9f);
    for (vec2 point : points) from = glm::min(from, point - margin), to = glm::max(to, point + margin);
    return {from, to};
}

}  // namespace

Drawing& Drawing::add(Ink ink, vec2 from, vec2 to, std::function<float(vec2)> distance) {
    shapes_.push_back({std::move(distance), ink, from, to});
    return *this;
}

Drawing& Drawing::disc(vec2 centre, float radius, Ink ink) {
    return add(ink, centre - radius, centre + radius,
               [=](vec2 point) { return glm::distance(point, centre) - radius; });
}

Drawing& Drawing::ring(vec2 centre, float radius, float width, Ink ink) {
    return add(ink, centre - radius - width / 2, centre + radius + width / 2,
               [=](vec2 point) { return std::abs(glm::distance(point, centre) - radius) - width / 2; });
}

Drawing& Drawing::box(vec2 from, vec2 to, float corner, Ink ink) {
    // The inner half size is shrunk by the corner radius and the distance is grown by it again,
    // which rounds the corners without passing the given edges. From {12, 26} to {88, 50} with
    // corner 9 the half is {29, 3}; at {88, 38} the point lies {9, -3} out, and 9 - 9 = 0 is the
    // edge. The corner should be at most half the shorter side, or the half turns negative.
    vec2 centre = (from + to) * 0.5f, half = (to - from) * 0.5f - corner;
    return add(ink, from, to, [=](vec2 point) {
        vec2 out = glm::abs(point - centre) - half;
        return glm::length(glm::max(out, vec2(0))) + std::min(std::max(out.x, out.y), 0.0f) - corner;
    });
}

Drawing& Drawing::line(std::vector<vec2> points, float width, Ink ink) {
    // The bounds are taken before the points are moved into the function below.
    const auto [from, to] = around(points, width / 2);
    return add(ink, from, to, [points = std::move(points), width](vec2 point) {
        float nearest = 1e9f;
        for (size_t i = 1; i < points.size(); ++i) nearest = std::min(nearest, toLine(point, points[i - 1], points[i]));
        return nearest - width / 2;
    });
}

Drawing& Drawing::arc(vec2 centre, float radius, float from, float to, float width, Ink ink) {
    std::vector<vec2> points;
    constexpr int steps = 24;
    for (int i = 0; i <= steps; ++i) {
        // Sine goes to x and cosine to y, so 0 degrees points up and 90 to the right. The 24 steps
        // make 25 points, with both ends included.
        float angle = (from + (to - from) * static_cast<float>(i) / steps) * degreesToRadians;
        points.push_back(centre + vec2(std::sin(angle), std::cos(angle)) * radius);
    }
    return line(std::move(points), width, ink);
}

Drawing& Drawing::shape(std::vector<vec2> corners, float corner, Ink ink) {
    const auto [from, to] = around(corners, corner);
    return add(ink, from, to, [corners = std::move(corners), corner](vec2 point) {
        float nearest = 1e9f;
        bool inside = false;
        // Each corner is paired with the one before, the first with the last, which closes the
        // outline. An edge counts when it passes the point's height to the right of it, and an odd
        // number of them means inside, so hollow outlines work too. The check that the ends lie on
        // different sides of that height also keeps the division from zero.
        for (size_t i = 0, before = corners.size() - 1; i < corners.size(); before = i++) {
            vec2 a = corners[i], b = corners[before];
            nearest = std::min(nearest, toLine(point, a, b));
            if ((a.y > point.y) != (b.y > point.y) && point.x < (b.x - a.x) * (point.y - a.y) / (b.y - a.y) + a.x)
                inside = !inside;
        }
        return (inside ? -nearest : nearest) - corner;
    });
}

Drawing& Drawing::star(vec2 centre, float radius, Ink ink, int points, float inner) {
    std::vector<vec2> corners;
    for (int i = 0; i < points * 2; ++i) {
        // Even corners are tips and odd ones notches: five points give ten corners 36 degrees
        // apart, starting straight up.
        float angle = static_cast<float>(i) * 180 / static_cast<float>(points) * degreesToRadians;
        corners.push_back(centre + vec2(std::sin(angle), std::cos(angle)) * (i % 2 ? radius * inner : radius));
    }
    return shape(std::move(corners), radius * 0.07f, ink);
}

platform::Image Drawing::draw(float pixelsPerUnit, float rim, float shading, Ink rimInk) const {
    vec2 pixels = glm::round(size_ * pixelsPerUnit);
    // Clear pixels carry the rim's colour with alpha 0, so smoothing between neighbours does not
    // pull in another colour at the border.
    platform::Image image(static_cast<int>(pixels.x), static_cast<int>(pixels.y), colourOf(rimInk, 0));
    // A distance becomes a share of the pixel: 0.5 on the edge itself, 1 from half a pixel inside
    // and 0 from half a pixel outside, which gives soft edges.
    auto share = [&](float distance) { return std::clamp(0.5f - distance * pixelsPerUnit, 0.0f, 1.0f); };
    // Shapes further off than this are skipped. The extra unit leaves room for the soft half pixel
    // as long as a pixel is at most 2 units wide.
    const float reach = rim + 1;
    std::vector<float> distances(shapes_.size());
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            // Rows count from the top but places from the bottom: in a picture 100 pixels high at
            // one pixel per unit, row 0 has its middle at y = 99.5.
            vec2 point =
                vec2(static_cast<float>(x) + 0.5f, static_cast<float>(image.height - y) - 0.5f) / pixelsPerUnit;
            float nearest = 1e9f;
            for (size_t i = 0; i < shapes_.size(); ++i) {
                const Shape& shape = shapes_[i];
                bool near = point.x > shape.from.x - reach && point.x < shape.to.x + reach &&
                            point.y > shape.from.y - reach && point.y < shape.to.y + reach;
                distances[i] = near ? shape.distance(point) : 1e9f;
                nearest = std::min(nearest, distances[i]);
            }
            if (share(nearest - rim) <= 0) continue;
            Colour& pixel = image.at(x, y);
            // The rim follows the smallest distance of all shapes and goes down first, so it
            // surrounds the picture as a whole and also fills narrow gaps, but draws no border
            // where shapes overlap.
            if (rim > 0) cover(pixel, colourOf(rimInk), share(nearest - rim));
            // With a shading of 0.25 the factor runs from 0.875 at the bottom to 1.125 at the top.
            float light = 1 + shading * (point.y / size_.y - 0.5f);
            for (size_t i = 0; i < shapes_.size(); ++i)
                if (const float part = share(distances[i]); part > 0) cover(pixel, lit(shapes_[i].ink, light), part);
        }
    return image;
}

}  // namespace content
