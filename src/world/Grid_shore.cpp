// What lies along the waters. The walls below the edges of the land: the ground itself is a plane, under which one
// could swim. The tracks on which one gathers speed for a ramp. And the warnings where a road ends at the sea.

#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/building/moduleBuilderScript.h"

namespace game {

/// A wall on each side of a water cell that has land beyond. Under a road bridge the river flows on.
void Grid::layShore(Cell cell, SceneObject& holder) {
    struct Side {
        int di, dj, yaw;
    };
    if (isDryLand(*this, cell.i, cell.j)) return;
    for (Side side : {Side{1, 0, 0}, Side{0, -1, 90}, Side{-1, 0, 180}, Side{0, 1, 270}}) {
        const int i = cell.i + side.di, j = cell.j + side.dj;
        if (!isDryLand(*this, i, j) || riverMatrix(i, j)) continue;
        if (SceneObject* wall = moduleBuilder->shore.takeOrGrow(scene(), engine().tileRandom))
            place(*wall, holder, side.yaw, 1);
    }
}

void Grid::layRunUp(int yaw, SceneObject& holder) {
    if (SceneObject* track = moduleBuilder->runUp.takeOrGrow(scene(), engine().tileRandom))
        place(*track, holder, yaw, 1);
}

}  // namespace game
