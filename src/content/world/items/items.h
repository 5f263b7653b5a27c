#pragma once

#include <span>

#include "content/world/propBuilder.h"

namespace content {

/// A small object that pieces are dressed with. Its origin is the middle of the cell.
struct ItemRow {
    const char* kind;  ///< as the game asks for it
    void (*draw)(PropBuilder& m);
    int fromRegion = 0, toRegion = 3;  ///< game::Region
    int variants = 1;
    int theme = -1;  ///< the only level theme that has it; -1: all
};

// By place, each in a source of its own.
std::span<const ItemRow> streetItems();  ///< pavements, with the road at +x, and village lanes along z
std::span<const ItemRow> roadItems();    ///< beside the lanes, with the verge at -x; junctions and level crossings
std::span<const ItemRow> landItems();    ///< lawns, parks and open land

}  // namespace content
