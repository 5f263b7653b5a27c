#pragma once

#include "platform/widgets/widget.h"

namespace platform {

/// Fades a panel with everything on it, and can take it away from the player's hands.
class CanvasGroup : public Widget {
public:
    float alpha = 1;            ///< 0..1
    bool interactable = true;   ///< its buttons can be used
    bool blocksTouches = true;  ///< fingers touch it; else they pass through

    void begin(Painter& painter) override;
    void end(Painter& painter) override;
};

}  // namespace platform
