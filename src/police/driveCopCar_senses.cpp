// What a police car sees on its way.

#include <algorithm>
#include <cmath>

#include "core/layers.h"
#include "core/run.h"
#include "platform/physics/physics.h"
#include "platform/physics/rigidBody.h"
#include "police/chaseWays.h"
#include "police/driveCopCar.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float halfWidth = 0.8f;                          // units from its middle to its sides
constexpr float waysPast[] = {20, -20, 45, -45, 75, -75};  // degrees beside the aim

}  // namespace

/// Degrees to turn away from the aim, past what stands in the way.
float driveCopCar::turnAside(const vec3& aim) {
    const vec3 way = aim - object().position();
    const float turn = platform::angleBetween(object().angles().y, platform::yawOf(way));
    const float length = std::min(std::clamp(physics->speed() * 0.7f, 5.0f, 14.0f), glm::length(way));
    bool isPolice = false;
    float best = 0, farthest = freeWay(turn, length, &isPolice);
    behindPolice = isPolice ? farthest : INFINITY;
    if (farthest >= length || (isPolice && standsOff)) return 0;
    for (const float past : waysPast) {
        const float free = freeWay(turn + past, length);
        if (free <= farthest + 1) continue;
        best = past;
        farthest = free;
        if (free >= length) break;
    }
    return best;
}

/// Whether a push from here, or a swerve away from it, leads the prey into the water.
bool driveCopCar::endsInWater(const SceneObject& prey) const {
    constexpr float shove = 10;  // units
    const vec3 place = prey.position(), towards = platform::level(place - object().position());
    return ways->dryWay(place, towards, shove) < INFINITY || ways->dryWay(place, prey.forward(), shove) < INFINITY;
}

/// Units that are free in a direction, seen from its nose. It shoves light things aside, and wants to hit the player.
float driveCopCar::freeWay(float turn, float length, bool* isPolice) const {
    constexpr float light = 200;  // kg
    const vec3 way = platform::yawDirection(object().angles().y + turn);
    const vec3 across = glm::cross(vec3(0, 1, 0), way) * halfWidth;
    const vec3 from = object().position() + vec3(0, 0.6f, 0);
    if (ways->dryWay(from, way, std::min(length, 9.0f)) < INFINITY) return 0;
    float free = length;
    for (const vec3& corner : {from - across, from + across}) {
        const auto hit = engine().physics.raycast(corner, way, free, platform::seenLayers & ~vehicleBoxes,
                                                  platform::Triggers::hidden, &object());
        if (!hit || manager()->isPlayer(*hit.collider)) continue;
        const platform::RigidBody* struck = hit.collider->body();
        if (struck && struck->mass() <= light) continue;
        free = hit.distance;
        if (isPolice) *isPolice = struck && struck->object().hasTag("copParent");
    }
    return free;
}

}  // namespace game
