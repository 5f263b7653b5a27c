#pragma once

#include <memory>

#include "platform/image/image.h"

namespace platform {

/// A picture that surfaces show. A texture of `paletteSlots` by 1 pixels is a palette: each vertex takes the colour of
/// its slot, and things with different palettes still draw together.
class Texture {
public:
    explicit Texture(Image image) : image_(std::move(image)) {}
    Texture(int width, int height, Colour fill = {}) : image_(width, height, fill) {}

    static constexpr int paletteSlots = 128;
    bool isPalette() const { return image_.width == paletteSlots && image_.height == 1; }

    const Image& image() const { return image_; }
    /// For writing pixels; the change shows in the next picture.
    Image& edit() { return ++version_, image_; }
    uint32_t version() const { return version_; }

    bool smooth = true;  ///< blend between pixels instead of showing them as squares
    bool repeat = true;  ///< tile beyond the edges instead of holding the last pixel

private:
    Image image_;
    uint32_t version_ = 0;
};

/// A colour of a palette that shines by itself, fully at `glow` 1 (lamps, screens). Plain colours have alpha 255.
inline Colour glowing(Colour colour, float glow = 1) {
    colour.alpha = static_cast<uint8_t>(255 - 254 * glow);
    return colour;
}

}  // namespace platform
