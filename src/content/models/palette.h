#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "content/models/slots.h"
#include "platform/render/texture.h"

namespace content {

/// 0xRRGGBB.
constexpr platform::Colour rgb(uint32_t hex) {
    return {static_cast<uint8_t>(hex >> 16), static_cast<uint8_t>(hex >> 8), static_cast<uint8_t>(hex), 255};
}

using SlotColours = std::vector<std::pair<Slot, platform::Colour>>;

/// The plain colours, with some slots changed.
std::shared_ptr<platform::Texture> makePalette(const SlotColours& changes = {});

}  // namespace content
