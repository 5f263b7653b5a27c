#pragma once

#include "platform/widgets/widget.h"

namespace platform {

/// The space that a layout leaves free at its edges, in units.
struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
};

/// Places its active children one after the other and, if wanted, grows to hold them.
class ListLayout : public Widget {
public:
    bool across = false;  ///< side by side instead of one below the other
    float spacing = 0;    ///< units between two children
    Padding padding;
    bool stretch = false;  ///< children fill the other direction
    bool grow = true;      ///< its own length follows the children

    void arrange() override;
};

}  // namespace platform
