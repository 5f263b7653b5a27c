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
    /// A vehicle that drives in it looks the other way in degrees: yaw 0 is towards +z.
    static RoadHeading ofYaw(int yaw) { return {(yaw % 360 + 540) % 360}; }
    float yaw() const { return static_cast<float>(degrees) + 180; }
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

/// Near enough to its target to head for the next.
bool isNear(const platform::SceneObject& follower, const platform::vec3& target);

/// The sine of the bearing to a place some units to the right of the target: how far to steer, -1 left .. 1 right.
float bearingTo(const platform::SceneObject& follower, const platform::vec3& target, float toTheRight);

}  // namespace game
