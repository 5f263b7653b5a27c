/*
 * Derives the colours of a character's skins and turns a set of colours into a palette texture.
 * `skinned` works on a copy of the row's colours, so the table stays as it is, and `paletteOf`
 * adds the darker shades itself, so they follow any change of skin or shirt. Between the steps
 * colours are packed as 0xRRGGBB; hues are turned on channels from 0 to 1.
 */
#include "content/characters/skins.h"

#include <algorithm>
#include <cmath>

#include "content/models/palette.h"

namespace content {

namespace {

using platform::Colour;

uint32_t packed(const vec3& colour) {
    uint32_t hex = 0;
    for (int i = 0; i < 3; ++i) hex = hex << 8 | static_cast<uint32_t>(std::clamp(colour[i], 0.0f, 1.0f) * 255 + 0.5f);
    return hex;
}

vec3 unpacked(uint32_t hex) {
    return vec3(hex >> 16 & 255, hex >> 8 & 255, hex & 255) / 255.0f;
}

Colour darker(uint32_t hex, float factor = 0.76f) {
    return rgb(packed(unpacked(hex) * factor));
}

/// The same brightness in another hue. What is white, grey or black gets a little colour first, and what is dark some
/// light, or nobody would see a change.
uint32_t turnedHue(uint32_t hex, float degrees) {
    const vec3 colour = unpacked(hex);
    const float most = std::max({colour.x, colour.y, colour.z}), least = std::min({colour.x, colour.y, colour.z});
    const float range = most - least;
    float hue = 0;
    // Grey has no range to divide by and keeps hue 0. Hues run from 0 to 6, with red at 0, green
    // at 2 and blue at 4.
    if (range > 0)
        hue = most == colour.x   ? (colour.y - colour.z) / range
              : most == colour.y ? (colour.z - colour.x) / range + 2
                                 : (colour.x - colour.y) / range + 4;
    // Black becomes value 0.5 with saturation 0.6, white keeps value 1 and gets 0.3. The check of
    // `most` avoids dividing by zero for black.
    const float value = std::max(most, 0.5f), saturation = std::max(most > 0 ? range / most : 0, 0.3f / value);
    // The hue may be as low as -1 here; adding 6 keeps `fmod` from returning a negative one.
    hue = std::fmod(hue + degrees / 60 + 6, 6.0f);
    vec3 turned;
    for (int i = 0; i < 3; ++i) {
        // Full within 1 of the channel's hue, lowest from 2 on. Pure red turned by 140 degrees has
        // hue 2.33: red is 2.33 away and gets 0, green 0.33 away and gets 1, blue 1.67 away and
        // gets 0.33.
        const float away = std::abs(std::fmod(hue - 2.0f * i + 9, 6.0f) - 3);  // from this channel's own hue
        turned[i] = value * (1 - saturation * std::clamp(away - 1, 0.0f, 1.0f));
    }
    return packed(turned);
}

/// Uniforms of the police skins: shirt, trousers, hat, accent.
constexpr uint32_t uniforms[][4] = {{0x7FB2E8, 0x1F3A78, 0xF4F6F8, 0xE8C04A},
                                    {0xD8C48E, 0x6B4F30, 0x8A5E30, 0xE8C04A},
                                    {0xF4F6F8, 0x2A2E3A, 0x2466D8, 0xE8281E},
                                    {0x23252E, 0x23252E, 0xE8B430, 0xE8B430}};

}  // namespace

std::shared_ptr<platform::Texture> paletteOf(const Colours& c, float hatGlow, float skinGlow) {
    return makePalette({{skin, platform::glowing(rgb(c.skin), skinGlow)},
                        {skinDark, platform::glowing(darker(c.skin), skinGlow)},
                        {hair, rgb(c.hair)},
                        {shirt, rgb(c.shirt)},
                        {shirtDark, darker(c.shirt)},
                        {trousers, rgb(c.trousers)},
                        {hat, platform::glowing(rgb(c.hat), hatGlow)},
                        {cloth, rgb(c.cloth)},
                        {accent, rgb(c.accent)}});
}

Colours skinned(const CharacterRow& character, int skin, bool asPolice) {
    Colours colours = character.colours;
    // An outfit with a head of its own is no human: its skin colour is part of the costume and
    // changes with skins 1 to 3, while a human keeps his. Uniforms leave both alone.
    const bool isHuman = !character.outfit.head;
    if (asPolice) {
        const auto& uniform = uniforms[std::clamp(skin, 0, 3)];
        colours.shirt = uniform[0];
        colours.trousers = colours.cloth = uniform[1];
        colours.hat = uniform[2];
        colours.accent = uniform[3];
    } else if (skin == 3) {
        colours.shirt = colours.trousers = 0x24252C;
        colours.cloth = colours.accent = 0xF2D98A;
        colours.hat = 0xE8B430;
        if (!isHuman) colours.skin = 0xE8B430;
    } else if (skin > 0) {
        const float degrees = skin == 1 ? 140 : 230;
        for (uint32_t* colour : {&colours.shirt, &colours.trousers, &colours.hat, &colours.cloth})
            *colour = turnedHue(*colour, degrees);
        if (!isHuman) colours.skin = turnedHue(colours.skin, degrees);
    }
    return colours;
}

}  // namespace content
