#pragma once

#include "platform/widgets/listLayout.h"

namespace platform {

/// Places its active children in rows of equal cells, from the top left.
class GridLayout : public Widget {
public:
    int columns = 2;
    vec2 cellSize{100};  ///< units
    vec2 spacing{0};     ///< units
    Padding padding;
    bool grow = true;  ///< its own height follows the children

    void arrange() override;
};

}  // namespace platform
