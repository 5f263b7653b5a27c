/*
 * Turns a camera's settings and its object's pose into matrices, and uses them to cull and to
 * convert between world points and screen pixels. `projection() * view()` is the common base:
 * `frustum` takes its sides from it, `toScreen` applies it and `toWorld` inverts it. An enabled
 * camera is listed in the stage by plain pointer until it is disabled.
 */
#include "platform/render/camera.h"

#include <algorithm>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/matrix.hpp>

#include "platform/engine.h"
#include "platform/render/stage.h"

namespace platform {

// A point is inside if -w <= x, y, z <= w in clip space, so each side is the last row plus or
// minus another.
Frustum::Frustum(const mat4& worldToScreen) {
    mat4 rows = glm::transpose(worldToScreen);
    for (int axis = 0; axis < 3; ++axis) {
        sides[axis * 2] = rows[3] + rows[axis];
        sides[axis * 2 + 1] = rows[3] - rows[axis];
    }
    // Unit normals make the dot products distances in units, comparable with a radius.
    for (vec4& side : sides) side /= std::max(glm::length(vec3(side)), 1e-12f);
}

// May accept a sphere just outside a corner, since each side is tested by itself.
bool Frustum::touches(const vec3& centre, float radius) const {
    return std::all_of(sides.begin(), sides.end(),
                       [&](const vec4& side) { return glm::dot(vec3(side), centre) + side.w >= -radius; });
}

bool Frustum::touchesAlong(const vec3& centre, float radius, const vec3& way) const {
    return std::all_of(sides.begin(), sides.end(), [&](const vec4& side) {
        // Along a straight way the distance to a side is greatest at one end, so the better end
        // counts.
        return glm::dot(vec3(side), centre) + std::max(glm::dot(vec3(side), way), 0.0f) + side.w >= -radius;
    });
}

float Camera::currentAspect() const {
    if (aspect > 0) return aspect;
    const Device& device = engine().device;
    float width = target ? target->width() : device.screenWidth(),
          height = target ? target->height() : device.screenHeight();
    // A 1920 by 1080 screen with a viewport of half its width gives 960 / 1080, about 0.89.
    return width * std::max(viewport.z, 1e-3f) / std::max(1.0f, height * std::max(viewport.w, 1e-3f));
}

float Camera::nearestEdge() const {
    return size * std::min(currentAspect(), 1.0f);
}

mat4 Camera::projection() const {
    if (ownProjection_) return *ownProjection_;
    float aspect = currentAspect();
    if (orthographic) return glm::orthoLH_NO(-size * aspect, size * aspect, -size, size, nearPlane, farPlane);
    return glm::perspectiveLH_NO(fieldOfView * degreesToRadians, aspect, nearPlane, farPlane);
}

mat4 Camera::view() const {
    // The transpose of a pure rotation is its inverse; the object's scale is left out.
    return mat4(glm::transpose(glm::mat3_cast(object().rotation()))) * glm::translate(mat4(1), -object().position());
}

Frustum Camera::frustum() const {
    return Frustum(projection() * view());
}

vec3 Camera::toScreen(const vec3& point) const {
    const Device& device = engine().device;
    vec4 seen = view() * vec4(point, 1), place = projection() * seen;
    // From -1..1 to a part of the viewport, then of the screen: the middle of a viewport with left
    // 0.5 and width 0.5 lies at 0.75.
    vec2 part = vec2(viewport) + vec2(viewport.z, viewport.w) * (vec2(place) / place.w * 0.5f + 0.5f);
    return {part.x * device.screenWidth(), part.y * device.screenHeight(), seen.z};
}

vec3 Camera::toWorld(vec2 pixel, float distance) const {
    const Device& device = engine().device;
    vec2 part =
        (pixel / vec2(device.screenWidth(), device.screenHeight()) - vec2(viewport)) / vec2(viewport.z, viewport.w);
    mat4 fromScreen = glm::inverse(projection() * view());
    auto unproject = [&](float depth) {
        vec4 point = fromScreen * vec4(part * 2.0f - 1.0f, depth, 1);
        return vec3(point) / point.w;
    };
    vec3 begin = unproject(-1), end = unproject(1), ahead = object().forward();
    // Measured along the view direction, not along the ray, to match the z of `toScreen`. With
    // first 1 and last 101, a distance of 51 lies halfway.
    float first = glm::dot(begin - object().position(), ahead), last = glm::dot(end - object().position(), ahead);
    return begin + (end - begin) * ((distance - first) / (last - first));
}

void Camera::onEnable() {
    engine().stage.cameras.push_back(this);
}
void Camera::onDisable() {
    std::erase(engine().stage.cameras, this);
}

}  // namespace platform
