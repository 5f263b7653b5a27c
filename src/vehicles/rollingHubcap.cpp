/*
 * Animates a loose hubcap by age alone, without a physics body: each frame derives speed, bend,
 * lean and hop from it and sets the pose outright. A short ray ahead turns it away from walls.
 * After rolling it lies still until it is destroyed.
 */
#include "vehicles/rollingHubcap.h"

#include <algorithm>
#include <cmath>

#include "platform/physics/physics.h"

namespace game {

namespace {

constexpr float radius = 0.3f;                       // units
constexpr float rollsFor = 2.6f, tipsFrom = 1.8f;    // s
constexpr float firstSpeed = 7.5f;                   // units/s
constexpr float hopLasts = 0.55f, hopHeight = 1.1f;  // s, units
constexpr float liesUntil = 9;                       // s

/// Two hops, the second lower and shorter.
float hopAt(float age) {
    const bool isFirst = age < hopLasts;
    // Each hop is a parabola that peaks halfway: the first at 1.1 units after 0.275 s, the second
    // at 0.275 units within about 0.3 s.
    const float part = isFirst ? age / hopLasts : (age - hopLasts) / (hopLasts * 0.55f);
    return part < 1 ? 4 * part * (1 - part) * (isFirst ? hopHeight : hopHeight * 0.25f) : 0;
}

}  // namespace

void rollingHubcap::onFrame() {
    const float time = engine().clock.frameTime();
    if (side_ == 0) {
        side_ = engine().random.fraction() < 0.5f ? -1.0f : 1.0f;
        ground_ = object().position().y;
    }
    // Taken before the age grows, so the frame that passes rollsFor still sets the final pose,
    // with a lean of exactly 90 degrees.
    const bool lies = age_ > rollsFor;
    age_ += time;
    if (age_ > liesUntil) return object().destroy();
    if (lies) return;
    const float done = std::min(age_ / rollsFor, 1.0f);
    const float way = firstSpeed * (1 - done) * time;
    // The turn rate climbs from 20 degrees/s to 62.5 at half time while the speed halves, which
    // tightens the bow; both end at zero.
    heading += side_ * (20 + 420 * done * done) * (1 - done) * time;
    turnAtWalls(platform::yawDirection(heading));
    rolled_ += way;

    // It wobbles before it lies flat.
    const float tipped = std::clamp((age_ - tipsFrom) / (rollsFor - tipsFrom), 0.0f, 1.0f);
    const float lean = 90 * tipped * tipped + 14 * std::sin(age_ * 22) * tipped * (1 - tipped);
    vec3 place = object().position() + platform::yawDirection(heading) * way;
    place.y = ground_ + radius * std::cos(lean * platform::degreesToRadians) + 0.05f + hopAt(age_);
    object().setPose(place, platform::yawRotation(heading) * platform::rotationOf(0, 0, side_ * lean) *
                                platform::rotationOf(rolled_ / radius / platform::degreesToRadians, 0));
}

void rollingHubcap::turnAtWalls(const vec3& way) {
    const auto wall = engine().physics.raycast(object().position() + vec3(0, radius, 0), way, 2 * radius);
    // Surfaces whose normal points mostly up or down are ground or ceiling, not walls.
    if (!wall || std::abs(wall.normal.y) > 0.5f) return;
    heading = platform::yawOf(way - 2 * glm::dot(way, wall.normal) * wall.normal);
}

}  // namespace game
