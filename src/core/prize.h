#pragma once

#include "core/ownedEntries.h"

namespace game {

inline constexpr int turnPrice = 25;  ///< coins for a turn of the prize machine

/// Something of the collection that can be won.
struct Prize : CollectionPick {
    enum class Kind { card, vehicle, character };
    Kind kind = Kind::card;  ///< a card is for upgrades and has no number
};

/// Cards of one rarity, as a present holds them.
struct UpgradeCards {
    int rarity = 0, amount = 1;
};

/// Gives it to the player. A vehicle or character that he had already changes nothing: then false.
bool collect(Engine& engine, const Prize& prize);

}  // namespace game
