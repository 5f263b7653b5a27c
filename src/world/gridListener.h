#pragma once

#include "core/game.h"
#include "world/generation/tilePicker.h"

namespace game {

class Grid;

/// Whoever brings life to the map. The Grid tells all of a scene what happens to it, in the order in which they were
/// made, and knows none of them.
class GridListener : public Component {
public:
    virtual void onMap(const Grid&) {}                        ///< it is made; nothing is laid yet
    virtual void onTheme(int /*level*/, bool /*isFirst*/) {}  ///< another level theme is under the player
    virtual void onSpawn(const TileSpawn&) {}                 ///< comes with a cell; whoever makes its kind does
    virtual void onCell(const Grid&, Cell) {}                 ///< one was laid, with all that belongs to it
    virtual void onCarriedRound(const vec3& /*way*/) {}       ///< the player came in on the other side of the map
};

}  // namespace game
