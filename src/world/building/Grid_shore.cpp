// The walls below the edges of the land: the ground itself is a plane, under which one could swim.

#include <algorithm>
#include <tuple>

#include "platform/physics/collider.h"
#include "world/building/dryLand.h"
#include "world/generation/Grid.h"

namespace game {

/// A wall of the land on each side of a water cell that has land beyond. Swimmers climb out on it.
void Grid::layShore(Cell cell, SceneObject& holder) {
    constexpr float thickness = 0.4f, top = -0.1f, bottom = -2.2f;  // below what slides over the edge
    if (isDryLand(*this, cell.i, cell.j)) return;
    for (auto [di, dj, yaw] : {std::tuple(1, 0, 0), {0, -1, 90}, {-1, 0, 180}, {0, 1, 270}}) {
        if (!isDryLand(*this, cell.i + di, cell.j + dj)) continue;
        auto free = std::find_if(shores_.begin(), shores_.end(), [](const auto& wall) { return !wall->isActive(); });
        if (free == shores_.end()) {
            SceneObject& wall = scene().make("shore");
            wall.setTag("climbCollider");
            wall.add<platform::BoxCollider>(vec3(thickness, top - bottom, cellSize),
                                            vec3((cellSize + thickness) / 2, (top + bottom) / 2, 0));
            free = shores_.insert(free, wall);
        }
        SceneObject& wall = **free;
        wall.setParent(&holder, false);
        wall.setLocal(vec3(0), platform::yawRotation(static_cast<float>(yaw)));
        wall.setActive(true);
    }
}

}  // namespace game
