#pragma once

#include <cstdint>
#include <vector>

#include "content/characters/figure.h"
#include "people/characterTable.h"

namespace content {

/// What somebody's outfit is coloured with, as 0xRRGGBB. Cloth is the second colour of what he wears, accent the third.
struct Colours {
    uint32_t skin = 0xE3AB7C, hair = 0x5A3B2B, shirt = 0, trousers = 0, hat = 0, cloth = 0xF4F1E8, accent = 0xF5C443;
};

enum Voice { man, woman };

struct Skills {
    Voice voice;
    float speed;   ///< units/s on foot, less 0.5
    float breath;  ///< s under water
    int hearts;
    unsigned abilities = 0;  ///< its `knacks`
};

/// A character of the collection.
struct CharacterRow {
    const char* name;
    const char* idea;  ///< shown below the name
    Outfit outfit;
    Colours colours;
    Skills skills;
};

extern const std::vector<CharacterRow> commonCharacters, rareCharacters, epicCharacters, legendaryCharacters,
    mysteryCharacters;

/// By rarity, 0 common .. 4 mystery.
const std::vector<CharacterRow>& characterRows(int rarity);
const game::CharacterTable& characterTable();

// Skins that people have.
inline constexpr uint32_t pale = 0xF2C9A4, tanned = 0xE3AB7C, umber = 0xA9714A, deep = 0x74482F;

}  // namespace content
