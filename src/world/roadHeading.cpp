#include "world/roadHeading.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/random.h"
#include "platform/scene/sceneObject.h"
#include "world/Grid.h"

namespace game {

namespace {

constexpr float turnSpeed = 6;                     // units/s; a left turn ends at the kerb
constexpr float braking = 0.7f, turnDistance = 4;  // 1/s, units

struct Ways {
    bool left, right, straight;
};

/// Roads are two cells wide: one to the right begins beside this cell, one to the left beyond the other lane.
Ways waysFrom(const Grid& grid, const RoadTarget& from) {
    const auto is = [&](Cell cell) { return grid.wegMatrix(cell.i, cell.j); };
    const Cell here = from.cell, ahead = from.heading.ahead(), toRight = from.heading.right().ahead();
    const Cell farLeft = here - toRight - toRight;
    return {.left = is(farLeft) && !is(farLeft + ahead),
            .right = is(here + toRight) && !is(here + toRight - ahead),
            .straight = is(here + ahead + ahead) || (is(here + ahead) && (!is(here + toRight) || !is(here - toRight)))};
}

}  // namespace

void laneFollower::headFor(const RoadTarget& target) {
    xPos = target.cell.i;
    yPos = target.cell.j;
    currentDirection = target.heading.degrees;
    currentTarget = {cellSize * xPos, 0, cellSize * yPos};
}

RoadTarget nextRoadTarget(const Grid& grid, const RoadTarget& from, bool inLeftLane, platform::Random& random) {
    const Cell here = from.cell, ahead = from.heading.ahead(), toRight = from.heading.right().ahead();
    const auto [canLeft, canRight, canStraight] = waysFrom(grid, from);
    const int count = canLeft + canRight + canStraight;
    const auto isLikely = [&] { return random.range(0, 100) <= 50; };

    enum { left, right, straight } turn = inLeftLane ? left : right;
    if (count == 1) {
        turn = canLeft ? left : canRight ? right : straight;
    } else if (count == 2 && canStraight) {
        const bool ownTurn = inLeftLane ? canLeft : canRight;
        if (!ownTurn || isLikely()) turn = straight;
    } else if (count != 2 && !isLikely()) {
        turn = straight;
    }
    if (turn == straight) return {here + ahead, from.heading};
    if (turn == right) return {here + toRight, from.heading.right()};
    return {here - toRight - toRight, from.heading.left()};
}

float approachSpeed(const Grid& grid, const RoadTarget& target, bool inLeftLane, float distance) {
    constexpr float rightTurn = 8;  // units/s
    const auto [left, right, straight] = waysFrom(grid, target);
    const bool mayTurn = inLeftLane ? left : right;
    if (straight && !mayTurn) return INFINITY;
    return (straight && !inLeftLane ? rightTurn : turnSpeed) + braking * std::max(distance - turnDistance, 0.0f);
}

bool isReached(const platform::SceneObject& car, const platform::vec3& target) {
    const platform::vec3 way = target - car.position();
    const float distance = glm::length(way);
    return distance < 4 || (distance < 12 && glm::dot(way, car.forward()) < 0);
}

float steeringTo(const platform::SceneObject& car, const platform::vec3& target, float toTheRight) {
    platform::vec3 aim = target + car.right() * toTheRight;
    aim.y += car.position().y + 0.5f;
    const platform::vec3 seen = car.toLocal(aim);
    const float length = glm::length(seen), steering = length > 0.01f ? seen.x / length : 0;
    if (seen.z < 0) return steering < 0 ? -1 : 1;  // straight behind is no reason to drive straight on
    return steering;
}

}  // namespace game
