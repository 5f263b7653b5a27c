/*
 * Keeps one vector of entries per rarity and answers lookups by rarity and number; `find` relies
 * on `has`, so an index out of range gives null.
 */
#pragma once

#include <array>
#include <vector>

#include "core/keys.h"

namespace game {

/// What the collection holds, by rarity and number.
template <class Entry>
struct CollectionTable : std::array<std::vector<Entry>, keys::rarities> {
    bool has(int rarity, int number) const {
        // The rarity is checked before it indexes the array. A number of -1, such as `keys::dice`,
        // is refused too.
        return rarity >= 0 && rarity < keys::rarities && number >= 0 &&
               number < static_cast<int>((*this)[rarity].size());
    }
    const Entry* find(int rarity, int number) const { return has(rarity, number) ? &(*this)[rarity][number] : nullptr; }
    std::array<int, keys::rarities> counts() const {
        std::array<int, keys::rarities> counts;
        for (int rarity = 0; rarity < keys::rarities; ++rarity)
            counts[rarity] = static_cast<int>((*this)[rarity].size());
        return counts;
    }
};

}  // namespace game
