/*
 * Answers what the player owns by asking the store for one key per entry. `marked` walks all
 * rarities and numbers and collects the hits; the counts take the size of its list, and the dice
 * draw from it.
 */
#include "core/ownedEntries.h"

#include <vector>

#include "platform/store/store.h"

namespace game {

namespace {

using KeyOf = std::string (*)(int rarity, int number);

/// The entries whose key says yes.
std::vector<CollectionPick> marked(const platform::Store& store, KeyOf keyOf, const EntryCounts& counts) {
    std::vector<CollectionPick> found;
    // `counts` bounds the walk, so a rarity with 0 entries is skipped. Only a stored 1 is a hit,
    // and the list comes out ordered by rarity, then number.
    for (int rarity = 0; rarity < keys::rarities; ++rarity)
        for (int number = 0; number < counts[rarity]; ++number)
            if (store.getInt(keyOf(rarity, number)) == 1) found.push_back({rarity, number});
    return found;
}

}  // namespace

int countOwned(const platform::Store& store, const EntryKeys& entries, const EntryCounts& counts) {
    return static_cast<int>(marked(store, entries.owned, counts).size());
}

int countNew(const platform::Store& store, const EntryKeys& entries, const EntryCounts& counts) {
    return static_cast<int>(marked(store, entries.isNew, counts).size());
}

CollectionPick pickByDice(Engine& engine, const EntryKeys& entries, const EntryCounts& counts) {
    const CollectionPick last{engine.store.getInt(entries.lastRarity), engine.store.getInt(entries.lastNumber)};
    std::vector<CollectionPick> candidates = marked(engine.store, entries.owned, counts);
    std::erase(candidates, last);
    // With {2, 3} as the only owned entry and also the last one, nothing is left and the result is
    // {0, 0}.
    if (candidates.empty()) return {};
    return candidates[engine.random.range(0, static_cast<int>(candidates.size()))];
}

}  // namespace game
