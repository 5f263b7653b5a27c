/*
 * Walks the children in order, gives a cell to each that is switched on and not on top, then fits
 * the height.
 */
#include "platform/widgets/gridLayout.h"

#include <algorithm>

#include "platform/widgets/rectTransform.h"

namespace platform {

void GridLayout::arrange() {
    int count = 0, perRow = std::max(columns, 1);
    for (SceneObject* child : object().children()) {
        auto* place = child->isSwitchedOn() ? child->get<RectTransform>() : nullptr;
        if (!place || place->onTop) continue;
        vec2 cell(count % perRow, count / perRow);
        vec2 corner = vec2(padding.left, padding.top) + cell * (cellSize + spacing);
        place->setAnchors({0, 1});
        place->setSizeDelta(cellSize);
        // The anchor is the top left corner, so a pivot of (0.5, 0.5) in a cell of 100 shifts by
        // (50, -50).
        place->setAnchoredPosition(vec2(corner.x, -corner.y) + cellSize * (place->pivot() - vec2(0, 1)));
        ++count;
    }
    if (!grow) return;
    // Rounds up: 5 children in 2 columns make 3 rows.
    int rows = (count + perRow - 1) / perRow;
    float height = padding.top + padding.bottom + static_cast<float>(rows) * (cellSize.y + spacing.y);
    rect().setSize({rect().size().x, std::max(height - (rows ? spacing.y : 0), 0.0f)});
}

}  // namespace platform
