/*
 * Turns the way from muzzle to target into a free yaw and a limited pitch.
 */
#include "weapons/aim.h"

#include <algorithm>
#include <cmath>

namespace game {

quat aimGun(const vec3& muzzle, const vec3& at, float mostPitch) {
    const vec3 way = at - muzzle;
    // Up is negative: a target 10 up and 10 away gives -45, which the default limit makes -10.
    const float pitch = -std::atan2(way.y, std::hypot(way.x, way.z)) / platform::degreesToRadians;
    return platform::rotationOf(std::clamp(pitch, -mostPitch, mostPitch), platform::yawOf(way));
}

}  // namespace game
