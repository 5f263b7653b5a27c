#include "world/building/mapCover.h"

#include "world/Grid.h"
#include "world/cells.h"

namespace game {

namespace {

/// Beaches and rocks reach out into the sea, which belongs to no island.
int islandAt(const Grid& map, int i, int j) {
    constexpr int farthest = 4;  // cells
    for (int distance = 0; distance <= farthest; ++distance)
        for (int di = -distance; di <= distance; ++di)
            for (int dj = -distance; dj <= distance; ++dj)
                if (int level = map.continentNumber(i + di, j + dj); level < levelThemes) return level;
    return map.activeLevelInt;
}

}  // namespace

Routine mapCover::lay() {
    co_await endOfFrame();  // it is switched on before it has its place
    const Grid* map = find<Grid>("gridManager");
    if (!map) co_return;
    const auto [i, j] = cellAt(object().position());
    const SceneObject& piece = *object().parent();
    const float yaw = piece.angles().y, side = piece.localScale().x;  // a mirrored piece turns the other way
    object().setLocal(vec3(0), platform::yawRotation(-side * yaw), vec3(side, 1, 1));

    auto* renderer = get<platform::MeshRenderer>();
    renderer->mesh = look(*map, i, j);
    renderer->castsShadow = renderer->mesh->bounds.max.y > 0.3f;
    const auto& material = materials[islandAt(*map, i, j)];
    renderer->setSharedMaterial(material);
    for (const auto& other : painted)
        if (other) other->setSharedMaterial(material);
}

}  // namespace game
