#pragma once

#include "platform/widgets/graphic.h"
#include "platform/widgets/sprite.h"

namespace platform {

/// Shows a sprite over its rectangle; without a sprite, a plain area of its colour.
class SpriteImage : public Graphic {
public:
    SpritePtr sprite;
    enum class Fill { none, radial };
    Fill fill = Fill::none;
    float fillAmount = 1;    ///< 0..1, clockwise from the top
    bool keepShape = false;  ///< as large as fits without being distorted

    void paint(Painter& painter) override;
};

}  // namespace platform
