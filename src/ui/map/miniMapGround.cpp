/*
 * Keeps the mini-map's picture of the streets under the player, and paints it again only once he
 * has gone far enough from its middle.
 */
#include "ui/map/miniMapGround.h"

#include <algorithm>
#include <cstdlib>

#include "core/run.h"
#include "platform/render/meshRenderer.h"
#include "world/Grid.h"
#include "world/cells.h"

namespace game {

void miniMapGround::onLateFrame() {
    constexpr int nearby = 8;  // cells that the player goes before it is painted anew
    const auto* run = find<Run>("gameManager");
    const auto* map = find<Grid>("gridManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (!player || !map) return;
    const Cell here = cellAt(player->position());
    // At 8 cells from the middle, 32 - 8 = 24 still lie ahead, more than the 19 in sight.
    if (std::max(std::abs(here.i - middle_.i), std::abs(here.j - middle_.j)) <= nearby) return;
    middle_ = here;
    object().setPosition(middleOf(here));
    get<platform::MeshRenderer>()->material().texture->edit() = paintStreets(*map, map->colours, here, reach);
}

}  // namespace game
