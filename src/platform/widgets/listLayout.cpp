/*
 * Lines up the active children from the top left corner, along one direction, and then fits the
 * layout's own length to them. Children that are switched off, have no RectTransform or lie on top
 * take no space.
 */
#include "platform/widgets/listLayout.h"

#include "platform/widgets/rectTransform.h"

namespace platform {

void ListLayout::arrange() {
    float along = across ? padding.left : padding.top;
    bool first = true;
    for (SceneObject* child : object().children()) {
        auto* place = child->isSwitchedOn() ? child->get<RectTransform>() : nullptr;
        if (!place || place->onTop) continue;
        // Spacing goes only between children, so the first one placed adds none.
        if (!std::exchange(first, false)) along += spacing;
        // Read before the anchors change, because the size of a stretched child depends on them.
        vec2 size = place->size(), room = rect().size();
        if (stretch && across) size.y = room.y - padding.top - padding.bottom;
        if (stretch && !across) size.x = room.x - padding.left - padding.right;
        place->setAnchors({0, 1});
        place->setSizeDelta(size);
        vec2 corner = across ? vec2(along, padding.top) : vec2(padding.left, along);
        if (!stretch) {  // in the middle of the other direction
            if (across)
                corner.y += (room.y - padding.top - padding.bottom - size.y) / 2;
            else
                corner.x += (room.x - padding.left - padding.right - size.x) / 2;
        }
        // The corner is measured downwards, but positions have y up and belong to the pivot. A
        // child of 100 by 40 with a centred pivot and its corner at (6, 6) gets (56, -26).
        place->setAnchoredPosition(vec2(corner.x, -corner.y) + size * (place->pivot() - vec2(0, 1)));
        along += across ? size.x : size.y;
    }
    if (!grow) return;
    // Without children only the padding remains. Three children 40 high with spacing 2 and padding
    // 6 give 136.
    vec2 size = rect().size();
    (across ? size.x : size.y) = along + (across ? padding.right : padding.bottom);
    rect().setSize(size);
}

}  // namespace platform
