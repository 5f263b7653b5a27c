#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/game.h"
#include "core/keys.h"

namespace platform {
class Store;
}

/// What the player owns of the collection.
namespace game {

/// An entry of the collection: rarity 0 common .. 4 mystery; numbers count from 0.
struct CollectionPick {
    int rarity = 0, number = 0;
    bool operator==(const CollectionPick&) const = default;
};

/// How many entries there are of each rarity.
using EntryCounts = std::array<int, keys::rarities>;

/// The keys of one kind of entry, for whoever treats vehicles and characters alike.
struct EntryKeys {
    std::string (*owned)(int rarity, int number);
    std::string (*isNew)(int rarity, int number);
    std::string (*level)(int rarity, int number);
    std::string (*progress)(int rarity, int number);
    std::string_view selectedRarity, selectedNumber;
    std::string_view lastRarity, lastNumber;  ///< what the last run was set up with
};
inline constexpr EntryKeys vehicleEntries{keys::vehicleOwned,    keys::vehicleNew,     keys::vehicleLevel,
                                          keys::vehicleProgress, keys::selectedRarity, keys::selectedNumber,
                                          keys::lastRandomRar,   keys::lastRandomNum};
inline constexpr EntryKeys characterEntries{
    keys::characterOwned,       keys::characterNew,         keys::characterLevel,      keys::characterProgress,
    keys::selectedRarityPerson, keys::selectedNumberPerson, keys::lastRandomRarPerson, keys::lastRandomNumPerson};

int countOwned(const platform::Store& store, const EntryKeys& entries, const EntryCounts& counts);
/// Those that were won and not yet seen on the selection screen.
int countNew(const platform::Store& store, const EntryKeys& entries, const EntryCounts& counts);

/// What the dice of the selection screen stand for: any entry that the player owns, but not the last one again. The
/// first common one where there is no choice.
CollectionPick pickByDice(Engine& engine, const EntryKeys& entries, const EntryCounts& counts);

}  // namespace game
