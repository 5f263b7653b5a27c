#pragma once

#include "platform/render/texture.h"
#include "platform/widgets/graphic.h"

namespace platform {

/// Shows a texture: a map that is being drawn, or what a camera sees.
class RawImage : public Graphic {
public:
    std::shared_ptr<Texture> texture;  ///< none: a plain area of its colour
    Rect part{{0, 0}, {1, 1}};         ///< of the texture that is shown, from its bottom left

    void paint(Painter& painter) override;
};

}  // namespace platform
