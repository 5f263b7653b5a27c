#pragma once

#include "world/generation/worldMap.h"

namespace game {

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

inline Cell operator+(Cell a, Cell b) {
    return {a.i + b.i, a.j + b.j};
}
inline Cell operator-(Cell a, Cell b) {
    return {a.i - b.i, a.j - b.j};
}

}  // namespace game
