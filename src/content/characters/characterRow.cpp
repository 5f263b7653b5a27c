/*
 * Gives access to the characters by rarity and turns their rows into the table that the game
 * reads, in the same order.
 */
#include "content/characters/characterRow.h"

#include <algorithm>

namespace content {

const std::vector<CharacterRow>& characterRows(int rarity) {
    const std::vector<CharacterRow>* rows[] = {&commonCharacters, &rareCharacters, &epicCharacters,
                                               &legendaryCharacters, &mysteryCharacters};
    // Out of range is pulled in: -1 gives the common ones and 7 the mystery ones.
    return *rows[std::clamp(rarity, 0, 4)];
}

const game::CharacterTable& characterTable() {
    // Filled at the first call and kept. A call before the lists themselves are initialised, from
    // another static object for instance, would keep an empty table for good.
    static const auto table = [] {
        game::CharacterTable table;
        for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
            for (const CharacterRow& row : characterRows(rarity))
                table[rarity].push_back({.name = row.name,
                                         .description = row.idea,
                                         .gender = row.skills.voice,
                                         .maxSpeed = row.skills.speed,
                                         .swimTime = row.skills.breath,
                                         .health = row.skills.hearts,
                                         .abilities = row.skills.abilities});
        return table;
    }();
    return table;
}

}  // namespace content
