#pragma once

#include "platform/math.h"
#include "world/generation/worldMap.h"

namespace platform {
class Random;
class SceneObject;
}  // namespace platform

namespace game {

class Grid;

/// A heading on the road grid: 0, 90, 180 or 270 degrees drive towards -z, -x, +z or +x.
struct RoadHeading {
    int degrees = 0;

    Cell ahead() const {
        constexpr Cell steps[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};
        return steps[degrees / 90 % 4];
    }
    RoadHeading right() const { return {(degrees + 90) % 360}; }
    RoadHeading left() const { return {(degrees + 270) % 360}; }
    RoadHeading back() const { return {(degrees + 180) % 360}; }
};

/// Where a car on the road grid drives to, and in which heading it arrives.
struct RoadTarget {
    Cell cell;
    RoadHeading heading;
};

inline Cell operator+(Cell a, Cell b) {
    return {a.i + b.i, a.j + b.j};
}
inline Cell operator-(Cell a, Cell b) {
    return {a.i - b.i, a.j - b.j};
}

/// Whoever drives along the road grid, from cell to cell.
class laneFollower {
public:
    virtual ~laneFollower() = default;

    int xPos = 0, yPos = 0;           ///< cell it drives to
    int currentDirection = 0;         ///< heading on the grid: 0, 90, 180 or 270
    platform::vec3 currentTarget{0};  ///< that cell's place in the world

    RoadTarget roadTarget() const { return {{xPos, yPos}, {currentDirection}}; }
    void headFor(const RoadTarget& target);
};

/// The next target: the left lane turns left, the right lane right, and each of them only sometimes. So it is too where
/// the road ends.
RoadTarget nextRoadTarget(const Grid& grid, const RoadTarget& from, bool inLeftLane, platform::Random& random);

/// Units/s at which a car may come up to its target from some units away: slow enough for the turns that it may
/// take there.
float approachSpeed(const Grid& grid, const RoadTarget& target, bool inLeftLane, float distance);

/// Whether a car may head for its next target: this one is near, or slipped past, and the car would circle around it.
bool isReached(const platform::SceneObject& car, const platform::vec3& target);

/// How far to steer towards a place some units to the right of the target, -1 left .. 1 right.
float steeringTo(const platform::SceneObject& car, const platform::vec3& target, float toTheRight);

/// Units in which a car comes to a stop, or down to the speed of the one ahead of it.
constexpr float stoppingDistance(float speed, float speedAhead = 0) {
    return 0.65f * (speed - speedAhead);
}

}  // namespace game
