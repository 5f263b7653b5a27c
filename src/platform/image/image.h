/*
 * Holds a picture as one unbroken block of four-byte pixels, which the PNG code hands to its
 * library directly.
 */
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace platform {

struct Colour {
    uint8_t red = 0, green = 0, blue = 0, alpha = 255;

    bool operator==(const Colour&) const = default;
};

/// A picture in memory, rows from the top, left to right.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<Colour> pixels;

    Image() = default;
    Image(int width, int height, Colour fill = {})
        : width(width), height(height), pixels(static_cast<size_t>(width) * height, fill) {}

    // Does not check the range. In a picture 4 pixels wide, x 1 and y 2 give index 9.
    Colour& at(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
    const Colour& at(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }
};

}  // namespace platform
