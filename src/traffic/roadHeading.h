#pragma once

#include "world/generation/worldMap.h"

namespace platform {
class Random;
}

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

/// The next target: the left lane turns left, the right lane right, and each of them only sometimes.
RoadTarget nextRoadTarget(const Grid& grid, const RoadTarget& from, bool inLeftLane, platform::Random& random);

}  // namespace game
