/*
 * Turns shapes in widget coordinates into tinted triangles in pixels. moveTo sets the object that
 * later points are seen from; rectangle goes through fan, which applies the current fade and
 * growth and hands the triangles to the renderer. Fades, clips and growths are stacks whose top
 * already includes everything below it, so only the top is read and each end call has to match its
 * start.
 */
#include "platform/widgets/painter.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/sceneObject.h"

namespace platform {

namespace {

Colour toColour(const vec4& colour, float alpha) {
    auto byte = [](float part) { return static_cast<uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    // The product is rounded to a byte, so a very faint colour ends as 0 and fan() skips it.
    return {byte(colour.r), byte(colour.g), byte(colour.b), byte(std::clamp(colour.a, 0.0f, 1.0f) * alpha)};
}

}  // namespace

int Painter::letterPixels(float size) const {
    constexpr int inWorld = 64;  // fine enough from as near as a camera comes
    return pixels_ > 0 ? static_cast<int>(std::lround(size * pixels_)) : inWorld;
}

void Painter::moveTo(const SceneObject& object) {
    object_ = toCanvas_ * object.matrix();
}

// x and y are taken without dividing by w, so the matrices must not contain a perspective. Growth
// comes last, in pixels, and so holds across moveTo.
vec2 Painter::toPixels(vec2 point) const {
    vec2 pixel(object_ * vec4(point, 0, 1));
    return shapes_.empty() ? pixel : vec2(shapes_.back()) + pixel * shapes_.back().z;
}

void Painter::rectangle(const Rect& place, const vec4& colour, const std::shared_ptr<Texture>& texture,
                        const Rect& part) {
    // Counter-clockwise from the bottom left with y up. Texture corners count from the top, so the
    // lower corners take part.max.y.
    const vec2 corners[] = {place.min, {place.max.x, place.min.y}, place.max, {place.min.x, place.max.y}};
    const vec2 onTexture[] = {{part.min.x, part.max.y}, part.max, {part.max.x, part.min.y}, part.min};
    fan(corners, onTexture, colour, texture);
}

// `texture` needs at least as many entries as `corners`. Four corners give the triangles 0 1 2 and
// 0 2 3.
void Painter::fan(std::span<const vec2> corners, std::span<const vec2> texture, const vec4& colour,
                  const std::shared_ptr<Texture>& picture) {
    Colour tint = toColour(colour, alphas_.empty() ? 1 : alphas_.back());
    if (tint.alpha == 0 || corners.size() < 3) return;
    vertices_.clear();
    indices_.clear();
    for (size_t i = 0; i < corners.size(); ++i) vertices_.push_back({toPixels(corners[i]), texture[i], tint});
    for (uint32_t i = 2; i < corners.size(); ++i) indices_.insert(indices_.end(), {0, i - 1, i});
    out_.triangles(vertices_, indices_, picture);
}

void Painter::fade(float alpha) {
    // Nested fades multiply: 0.5 within 0.5 leaves 0.25.
    alphas_.push_back((alphas_.empty() ? 1 : alphas_.back()) * std::clamp(alpha, 0.0f, 1.0f));
}

void Painter::clip(const Rect& place) {
    // Starts inside out, so the first corner sets both ends. All four corners are needed because
    // in a turned widget any of them can be the outermost.
    Rect area{vec2(1e9f), vec2(-1e9f)};
    for (vec2 corner : {place.min, place.max, vec2(place.min.x, place.max.y), vec2(place.max.x, place.min.y)}) {
        area.min = glm::min(area.min, toPixels(corner));
        area.max = glm::max(area.max, toPixels(corner));
    }
    if (!clips_.empty()) {
        area.min = glm::max(area.min, clips_.back().min);
        // If the areas do not meet, this keeps the size at zero instead of negative: 120 to 150
        // within 0 to 100 becomes 120 to 120.
        area.max = glm::max(area.min, glm::min(area.max, clips_.back().max));
    }
    clips_.push_back(area);
    out_.clip(CanvasArea{area.min.x, area.min.y, area.size().x, area.size().y});
}

void Painter::endClip() {
    clips_.pop_back();
    // With no clip left around it, the limit is lifted; otherwise the outer one is set again.
    if (clips_.empty()) return out_.clip({});
    const Rect& area = clips_.back();
    out_.clip(CanvasArea{area.min.x, area.min.y, area.size().x, area.size().y});
}

void Painter::grow(float factor, vec2 about) {
    vec2 centre = toPixels(about);
    vec3 before = shapes_.empty() ? vec3(0, 0, 1) : shapes_.back();
    // Keeps `about` where it is and scales the earlier shape around it. Doubling around pixel 100
    // gives offset -100 and factor 2, so 100 stays and 150 goes to 200.
    shapes_.push_back(vec3(centre + (vec2(before) - centre) * factor, before.z * factor));
}

}  // namespace platform
