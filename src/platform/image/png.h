#pragma once

#include <optional>
#include <string>

#include "platform/image/image.h"

namespace platform {

/// False when the file cannot be written.
bool writePng(const std::string& path, const Image& image);

/// Any kind of PNG, turned into red, green, blue and alpha; nothing when the file is missing or damaged.
std::optional<Image> readPng(const std::string& path);

}  // namespace platform
