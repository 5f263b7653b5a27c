/*
 * Carries a player's value into the properties of the room and back, with one table of keys and
 * fields for both directions, so that they can't disagree. valueOf lays what it finds over the
 * defaults, takes the name from the player rather than from a property, and ends in sound(), which
 * brings each number into its range and cleans the name.
 */
#include "online/playerValue.h"

#include <algorithm>

#include "core/keys.h"
#include "platform/widgets/typeface.h"

namespace game {

namespace {

constexpr int skins = 4, upgrades = 4, mostEntries = 100;

/// The numbers among the properties, each with its field.
constexpr std::pair<const char*, int playerValue::*> numbers[] = {
    {"rarity", &playerValue::rarity},         {"number", &playerValue::number},
    {"rarityChar", &playerValue::rarityChar}, {"numberChar", &playerValue::numberChar},
    {"skinIDChar", &playerValue::charSkinID}, {"upgradeNumber", &playerValue::upgradeNumber},
    {"colorID", &playerValue::colorID},       {"mpRank", &playerValue::mpRank},
};

}  // namespace

platform::wire::Properties propertiesOf(const playerValue& value, float priorityWanted) {
    platform::wire::Properties properties{{"priorityWanted", priorityWanted}};
    for (const auto& [key, field] : numbers) properties[key] = value.*field;
    return properties;
}

playerValue valueOf(const platform::RoomPlayer& player) {
    playerValue value;
    for (const auto& [key, field] : numbers) {
        const auto found = player.properties.find(key);
        // A property of another type counts as missing, so the field keeps its default.
        const int* number = found == player.properties.end() ? nullptr : std::get_if<int>(&found->second);
        if (number) value.*field = *number;
    }
    value.name = player.name;
    return sound(std::move(value));
}

playerValue sound(playerValue value) {
    // The upper bound is exclusive: four skins allow 0 to 3, and colorID may run from -1 to 103.
    auto keep = [](int& number, int from, int to) { number = std::clamp(number, from, to - 1); };
    for (int* rarity : {&value.rarity, &value.rarityChar}) keep(*rarity, 0, keys::rarities);
    for (int* number : {&value.number, &value.numberChar}) keep(*number, 0, mostEntries);
    keep(value.charSkinID, 0, skins);
    keep(value.upgradeNumber, 0, upgrades);
    keep(value.colorID, -1, 8 * 13);
    keep(value.mpRank, 0, rankCount);
    value.name = cleanName(value.name);
    return value;
}

std::string cleanName(std::string_view name) {
    // The cut comes first, so signs that are removed still count: a long name with two of them
    // among its first 16 letters ends up with 14.
    std::u32string letters = platform::lettersOf(name).substr(0, longestName);
    std::erase_if(letters, [](char32_t letter) {
        return letter < U' ' || std::u32string_view(U"!,?#*@").find(letter) != std::u32string_view::npos;
    });
    return platform::textOf(letters);
}

std::string shownName(const Engine& engine, std::string_view name) {
    return engine.interface.typeface().asTyped(name);
}

}  // namespace game
