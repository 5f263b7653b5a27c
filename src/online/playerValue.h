#pragma once

#include <string>
#include <string_view>

#include "core/game.h"
#include "core/ranks.h"
#include "platform/network/rooms.h"

namespace game {

/// What a player brings into the online mode, as all others see it.
struct playerValue {
    int rarity = 0, number = 0;  ///< of his vehicle
    int rarityChar = 0, numberChar = 0;
    int charSkinID = 0;
    int upgradeNumber = 0;  ///< 0 to 3
    int colorID = -1;       ///< paint of his vehicle; -1: unpainted
    int mpRank = 0;         ///< 0 to 12
    std::string name{};

    bool operator==(const playerValue&) const = default;
};

/// What travels as the player's properties. What is missing or out of range reads as its default.
platform::wire::Properties propertiesOf(const playerValue& value, float priorityWanted);
playerValue valueOf(const platform::RoomPlayer& player);
playerValue sound(playerValue value);   ///< with everything in its range
inline constexpr int longestName = 16;  ///< letters; it has to be read in small lists too

/// A name that is short enough, without the signs that separate fields in messages and in a player's status.
std::string cleanName(std::string_view name);
/// The same for the screen, where the rules' own texts use some letters as signs.
std::string shownName(const Engine& engine, std::string_view name);

}  // namespace game
