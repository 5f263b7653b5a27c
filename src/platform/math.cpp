/*
 * Turns angles in degrees into rotations and directions and back, and moves values towards a goal.
 * The quaternion work happens in radians, and positiveAngle() brings the angles read back into one
 * turn.
 */
#include "platform/math.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

namespace platform {

namespace {
float positiveAngle(float degrees) {
    // fmod keeps the sign, hence the second step: 450 gives 90, and -90 stays -90 and becomes 270.
    degrees = std::fmod(degrees, 360.0f);
    return degrees < 0 ? degrees + 360.0f : degrees;
}
}  // namespace

quat rotationOf(float pitch, float yaw, float roll) {
    // The rightmost factor acts first: roll, then pitch, then yaw.
    return glm::angleAxis(yaw * degreesToRadians, vec3(0, 1, 0)) *
           glm::angleAxis(pitch * degreesToRadians, vec3(1, 0, 0)) *
           glm::angleAxis(roll * degreesToRadians, vec3(0, 0, 1));
}

vec3 anglesOf(const quat& rotation) {
    vec3 forward = rotation * vec3(0, 0, 1), right = rotation * vec3(1, 0, 0), up = rotation * vec3(0, 1, 0);
    // Rounding can push the value just past 1, where asin gives no number.
    float pitch = std::asin(std::clamp(-forward.y, -1.0f, 1.0f));
    // Looking straight up or down, yaw and roll turn about the same axis, so the whole turn is
    // given to yaw and roll is 0.
    bool vertical = std::abs(forward.y) > 0.99999f;
    float yaw = vertical ? std::atan2(-right.z, right.x) : std::atan2(forward.x, forward.z);
    float roll = vertical ? 0.0f : std::atan2(right.y, up.y);
    return {positiveAngle(pitch / degreesToRadians), positiveAngle(yaw / degreesToRadians),
            positiveAngle(roll / degreesToRadians)};
}

vec3 yawDirection(float yaw) {
    return {std::sin(yaw * degreesToRadians), 0, std::cos(yaw * degreesToRadians)};
}

float yawOf(const vec3& direction) {
    return positiveAngle(std::atan2(direction.x, direction.z) / degreesToRadians);
}

quat lookRotation(const vec3& direction, const vec3& up) {
    vec3 forward = normalized(direction);
    if (forward == vec3(0)) return noRotation;
    vec3 right = normalized(glm::cross(up, forward));
    // `up` lies along the view or is zero, so the cross product gives no right side.
    if (right == vec3(0)) right = {1, 0, 0};
    return glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward));
}

float angleBetween(float from, float to) {
    // From 10 to 350 the turn is 340 and becomes -20; from 350 to 10 it is 20. Exactly 180 stays
    // positive.
    float turn = positiveAngle(to - from);
    return turn > 180.0f ? turn - 360.0f : turn;
}

float lerp(float from, float to, float t) {
    return from + (to - from) * std::clamp(t, 0.0f, 1.0f);
}
vec3 lerp(const vec3& from, const vec3& to, float t) {
    return from + (to - from) * std::clamp(t, 0.0f, 1.0f);
}
float lerpAngle(float from, float to, float t) {
    // The result isn't wrapped: halfway from 350 to 10 is 360.
    return from + angleBetween(from, to) * std::clamp(t, 0.0f, 1.0f);
}

float moveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

vec3 moveTowards(const vec3& from, const vec3& to, float step) {
    float distance = glm::length(to - from);
    // With a step of 0 or more, equal points return here before the division by distance.
    return distance <= step ? to : from + (to - from) * (step / distance);
}

vec3 normalized(const vec3& v) {
    float length = glm::length(v);
    return length > 1e-9f ? v / length : vec3(0);
}

vec3 level(const vec3& way) {
    return normalized({way.x, 0, way.z});
}

}  // namespace platform
