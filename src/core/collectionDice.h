#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/collectionTable.h"
#include "core/game.h"

namespace game {

/// An entry of the collection: rarity 0 common .. 4 mystery; numbers count from 0.
struct CollectionPick {
    int rarity = 0, number = 0;
    bool operator==(const CollectionPick&) const = default;
};

/// What the dice of the selection screen stand for: any entry that the player owns, but not the last one again. The
/// first common one where there is no choice.
template <class Entry>
CollectionPick rollDice(Engine& engine, const CollectionTable<Entry>& table, std::string (*ownedKey)(int, int),
                        std::string_view lastRarityKey, std::string_view lastNumberKey) {
    const CollectionPick last{engine.store.getInt(lastRarityKey), engine.store.getInt(lastNumberKey)};
    std::vector<CollectionPick> candidates;
    for (int rarity = 0; rarity < keys::rarities; ++rarity)
        for (int number = 0; table.has(rarity, number); ++number)
            if (const CollectionPick pick{rarity, number};
                engine.store.getInt(ownedKey(rarity, number)) == 1 && pick != last)
                candidates.push_back(pick);
    if (candidates.empty()) return {};
    return candidates[engine.random.range(0, static_cast<int>(candidates.size()))];
}

}  // namespace game
