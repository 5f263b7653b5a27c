/*
 * Leads vehicles over the road grid one cell at a time. `nextRoadTarget` learns from `waysFrom`
 * which turns the road cells around a target allow and picks one by lane and chance; `headFor`
 * stores a target as cell, heading and world position. `isNear` and `bearingTo` compare the
 * follower's place with such a position.
 */
#include "world/roadHeading.h"

#include <glm/geometric.hpp>

#include "platform/random.h"
#include "platform/scene/sceneObject.h"
#include "world/Grid.h"

namespace game {

namespace {

struct Ways {
    bool left, right, straight;
};

/// Roads are two cells wide: one to the right begins beside this cell, one to the left beyond the other lane.
Ways waysFrom(const Grid& grid, const RoadTarget& from) {
    const auto is = [&](Cell cell) { return grid.wegMatrix(cell.i, cell.j); };
    const Cell here = from.cell, ahead = from.heading.ahead(), toRight = from.heading.right().ahead();
    const Cell farLeft = here - toRight - toRight;
    // The cell that must not be road lets a car turn only where it comes into the right-hand lane
    // of the new road: for a left turn the cell ahead is on its new right-hand side, for a right
    // turn the one behind.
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
        // Draws a number only where the lane's own turn exists; otherwise the car goes straight
        // on.
        if (!ownTurn || isLikely()) turn = straight;
    } else if (count != 2 && !isLikely()) {
        turn = straight;
    }
    if (turn == straight) return {here + ahead, from.heading};
    if (turn == right) return {here + toRight, from.heading.right()};
    return {here - toRight - toRight, from.heading.left()};
}

bool isNear(const platform::SceneObject& follower, const platform::vec3& target) {
    return glm::distance(target, follower.position()) < 4;
}

float bearingTo(const platform::SceneObject& follower, const platform::vec3& target, float toTheRight) {
    platform::vec3 aim = target + follower.right() * toTheRight;
    aim.y += follower.position().y + 0.5f;
    const platform::vec3 seen = follower.toLocal(aim);
    const float length = glm::length(seen);
    // An aim 3 units to the right and 4 ahead gives about 0.6. One that is almost reached gives 0,
    // as its direction means nothing.
    return length > 0.01f ? seen.x / length : 0;
}

}  // namespace game
