/*
 * Writes and reads pictures through libpng's simplified interface, always as 8-bit RGBA straight
 * from or into the image's pixels.
 */
#include "platform/image/png.h"

#include <png.h>

namespace platform {

static_assert(sizeof(Colour) == 4, "pixels go to the library as they lie in memory");

bool writePng(const std::string& path, const Image& image) {
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    file.width = static_cast<png_uint_32>(image.width);
    file.height = static_cast<png_uint_32>(image.height);
    file.format = PNG_FORMAT_RGBA;
    file.flags = PNG_IMAGE_FLAG_FAST;
    // The zeros mean no conversion to 8 bits and rows that follow each other without gaps.
    return png_image_write_to_file(&file, path.c_str(), 0, image.pixels.data(), 0, nullptr) != 0;
}

std::optional<Image> readPng(const std::string& path) {
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&file, path.c_str())) return std::nullopt;
    // Has to come after the header is read, which fills in the file's own format; the library then
    // converts to this one.
    file.format = PNG_FORMAT_RGBA;
    Image image(static_cast<int>(file.width), static_cast<int>(file.height));
    if (!png_image_finish_read(&file, nullptr, image.pixels.data(), 0, nullptr)) return std::nullopt;
    return image;
}

}  // namespace platform
