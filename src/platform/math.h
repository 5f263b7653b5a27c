#pragma once

#include <glm/ext/matrix_float4x4.hpp>
#include <glm/ext/quaternion_float.hpp>
#include <glm/ext/vector_float2.hpp>
#include <glm/ext/vector_float3.hpp>
#include <glm/ext/vector_float4.hpp>

/// Space is left-handed: x right, y up, z forward. Angles are in degrees; yaw turns right, positive pitch lowers the
/// nose, positive roll lifts the right side.
namespace platform {

using glm::mat4;
using glm::quat;
using glm::vec2;
using glm::vec3;
using glm::vec4;

inline constexpr float degreesToRadians = 3.14159265358979f / 180.0f;
inline const quat noRotation{1, 0, 0, 0};

/// The rotation yaw * pitch * roll.
quat rotationOf(float pitch, float yaw, float roll = 0);
inline quat yawRotation(float yaw) {
    return rotationOf(0, yaw);
}

/// (pitch, yaw, roll) of a rotation, each in 0..360.
vec3 anglesOf(const quat& rotation);

/// (sin yaw, 0, cos yaw).
vec3 yawDirection(float yaw);

/// The yaw of a direction, in 0..360.
float yawOf(const vec3& direction);

/// The rotation that looks along `direction` with `up` above; a zero direction gives no rotation.
quat lookRotation(const vec3& direction, const vec3& up = {0, 1, 0});

/// The shorter way from one angle to another, in -180..180.
float angleBetween(float from, float to);
/// Interpolates the shorter way; `t` is held in 0..1.
float lerpAngle(float from, float to, float t);
/// Interpolates; `t` is held in 0..1.
float lerp(float from, float to, float t);
vec3 lerp(const vec3& from, const vec3& to, float t);
/// Moves towards `to` by `step` at most.
float moveTowards(float from, float to, float step);
vec3 moveTowards(const vec3& from, const vec3& to, float step);

/// Length 1, or zero where there is no direction.
vec3 normalized(const vec3& v);
/// The same way along the ground, of length 1.
vec3 level(const vec3& way);

}  // namespace platform
