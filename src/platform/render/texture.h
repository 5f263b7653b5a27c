#pragma once

#include <memory>

#include "platform/image/image.h"

namespace platform {

/// A picture that surfaces show. A texture of `paletteSlots` by 1 pixels is a palette: each vertex takes the colour of
/// its slot, and things with different palettes still draw together.
class Texture {
public:
    explicit Texture(Image image) : image_(std::move(image)), width_(image_.width), height_(image_.height) {}
    Texture(int width, int height, Colour fill = {}) : Texture(Image(width, height, fill)) {}

    /// One that a camera draws into; its pixels live in the graphics memory only.
    static std::shared_ptr<Texture> forCamera(int width, int height) {
        auto texture = std::make_shared<Texture>(Image());
        texture->width_ = width;
        texture->height_ = height;
        return texture;
    }
    bool isForCamera() const { return image_.pixels.empty(); }

    static constexpr int paletteSlots = 128;
    bool isPalette() const { return width_ == paletteSlots && height_ == 1; }

    int width() const { return width_; }
    int height() const { return height_; }
    const Image& image() const { return image_; }
    /// For writing pixels; the change shows in the next picture.
    Image& edit() { return ++version_, image_; }
    uint32_t version() const { return version_; }

    bool smooth = true;   ///< blend between pixels instead of showing them as squares
    bool repeat = true;   ///< tile beyond the edges instead of holding the last pixel
    bool shrinks = true;  ///< looks good much smaller than it is; false for what changes often

private:
    Image image_;
    int width_, height_;
    uint32_t version_ = 0;
};

/// Lamps of the land shine when it gets dark, and are glass by day; sirens and screens always shine.
enum class Shines { always, inTheDark };

/// A colour of a palette that shines by itself, fully at `glow` 1. Plain colours have alpha 255.
inline Colour glowing(Colour colour, float glow = 1, Shines when = Shines::always) {
    colour.alpha = static_cast<uint8_t>((when == Shines::always ? 255 : 127) - 127 * glow);
    return colour;
}
/// How much a colour of a palette shines; `lampsOn` as in the stage.
inline float glowOf(Colour colour, float lampsOn) {
    const float alpha = colour.alpha;
    return alpha > 127 ? (255 - alpha) / 127 : (127 - alpha) / 127 * lampsOn;
}

}  // namespace platform
