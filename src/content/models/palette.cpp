/*
 * Makes a texture one pixel high in which each slot's colour stands at the column of its number.
 * The listed colours go in first and the caller's changes after them, so changes win.
 */
#include "content/models/palette.h"

namespace content {

static_assert(slotCount <= platform::Texture::paletteSlots);

namespace {
constexpr auto atNight = platform::Shines::inTheDark;

constexpr platform::Colour plain(uint32_t hex) {
    return rgb(hex);
}
platform::Colour plain(uint32_t hex, float glow, platform::Shines when = platform::Shines::always) {
    return platform::glowing(rgb(hex), glow, when);
}
}  // namespace

std::shared_ptr<platform::Texture> makePalette(const SlotColours& changes) {
    platform::Image colours(platform::Texture::paletteSlots, 1, {255, 0, 255, 255});
// The variable arguments let an entry give a glow too, which picks the other plain().
#define MODEL_SLOT_COLOUR(name, ...) colours.at(name, 0) = plain(__VA_ARGS__);
    MODEL_SLOTS(MODEL_SLOT_COLOUR)
#undef MODEL_SLOT_COLOUR
    for (auto [slot, colour] : changes) colours.at(slot, 0) = colour;
    return std::make_shared<platform::Texture>(std::move(colours));
}

}  // namespace content
