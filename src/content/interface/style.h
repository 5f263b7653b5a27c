#pragma once

#include <array>

#include "content/interface/drawing.h"

namespace platform {
class Interface;
}

/// One look for the whole interface: type, colours, corners and pictures.
namespace content {

namespace ink {
constexpr Ink white = 0xFFFFFF, cream = 0xFFF1CF, yellow = 0xFFD037, orange = 0xFF8B24, red = 0xF4473C, pink = 0xFF6FA8,
              purple = 0xA262F7, blue = 0x2E86FF, sky = 0x74CCFF, teal = 0x1FC8B4, green = 0x41C74E, brown = 0xA3653A,
              grey = 0x93A0BD, steel = 0x5B6788, navy = 0x232D5E, dark = 0x12173A;
}

constexpr platform::vec4 vectorOf(Ink ink, float alpha = 1) {
    return {static_cast<float>(ink >> 16 & 255) / 255, static_cast<float>(ink >> 8 & 255) / 255,
            static_cast<float>(ink & 255) / 255, alpha};
}

/// How rare something is, told by a colour, a word and a shape, so that nobody needs to see colours.
struct RarityStyle {
    const char* word;
    Ink colour;
    const char* badge;  ///< sprite
};
constexpr std::array<RarityStyle, 5> rarityStyles = {{
    {"common", 0x5FC95B, "rarity.common"},        // disc
    {"rare", 0x35A5FF, "rarity.rare"},            // diamond
    {"epic", 0xB264FF, "rarity.epic"},            // hexagon
    {"legendary", 0xFFB21E, "rarity.legendary"},  // star
    {"mystery", 0xFF5C9D, "rarity.mystery"},      // question mark
}};

/// Gives the interface its letters, the looks of its widgets and the icons ("icon.coin").
void addInterfaceStyle(platform::Interface& interface);

/// Names of all icons, for the gallery.
std::vector<std::string> iconNames();

}  // namespace content
