/*
 * Plain value type for areas, with no check that min lies below max.
 */
#pragma once

#include "platform/math.h"

namespace platform {

/// An upright rectangle, y up.
struct Rect {
    vec2 min{0}, max{0};

    vec2 size() const { return max - min; }
    vec2 centre() const { return (min + max) * 0.5f; }
    // The upper edges are excluded, so adjoining rectangles never share a point.
    bool contains(vec2 point) const {
        return point.x >= min.x && point.x < max.x && point.y >= min.y && point.y < max.y;
    }
    bool operator==(const Rect&) const = default;
};

}  // namespace platform
