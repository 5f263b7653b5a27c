#pragma once

#include "platform/widgets/sprite.h"
#include "platform/widgets/widget.h"

namespace platform {

/// A widget that shows something.
class Graphic : public Widget {
public:
    vec4 colour{1};     ///< red, green, blue, opacity; multiplies what is shown, held in 0..1
    float outline = 0;  ///< units; a rim of this width around it
    vec4 outlineColour{0, 0, 0, 1};
    bool touchable = true;  ///< a finger on it touches the interface; off for what only decorates

    /// What a button makes of its face: set by the button.
    vec4 stateTint{1};
    SpritePtr stateSprite;

    bool catchesPointer() const override { return touchable; }
};

}  // namespace platform
