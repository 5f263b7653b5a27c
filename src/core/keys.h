#pragma once

#include <string>
#include <string_view>

/// Names under which the collection is stored. All hold whole numbers; a missing one reads 0.
namespace game::keys {

enum Rarity { common, rare, epic, legendary, mystery, rarities };
inline constexpr int dice = -1;  ///< as a selected number: a random owned entry

inline constexpr std::string_view rarityWord[rarities] = {"Common", "Rare", "Epic", "Legendary", "Mystery"};
inline constexpr std::string_view rarityLowerWord[rarities] = {"common", "rare", "epic", "legendary", "mystery"};

inline std::string join(std::string_view before, int rarity, std::string_view between, int number) {
    std::string key(before);
    key += rarityWord[rarity];
    key += between;
    return key += std::to_string(number);
}

// --- owned: 1
inline std::string vehicleOwned(int rarity, int number) {
    return join("lock", rarity, "", number);
}
inline std::string characterOwned(int rarity, int number) {
    return join("lock", rarity, "Person", number);
}

// --- won and not yet seen on the selection screen: 1
inline std::string vehicleNew(int rarity, int number) {
    return join("check", rarity, "Veh", number);
}
inline std::string characterNew(int rarity, int number) {
    return join("check", rarity, "Char", number);
}

// --- upgrades: a level of 0 to 3, and the cards spent towards the next
inline std::string vehicleLevel(int rarity, int number) {
    return join("upgrade", rarity, "", number);
}
inline std::string characterLevel(int rarity, int number) {
    return join("upgradePerson", rarity, "", number);
}
inline std::string vehicleProgress(int rarity, int number) {
    return vehicleLevel(rarity, number) + "progress";
}
inline std::string characterProgress(int rarity, int number) {
    return characterLevel(rarity, number) + "progress";
}

/// Cards of a rarity; mystery entries spend legendary ones.
inline std::string cards(int rarity) {
    return std::string(rarityLowerWord[rarity == mystery ? legendary : rarity]) + "Upgrade";
}

/// Paint of a vehicle: index of the colour + 1; 0 is unset.
inline std::string paint(int rarity, int number) {
    return std::string(rarityLowerWord[rarity]) + "Color" + std::to_string(number);
}

// --- skins: 0 to 3
inline std::string robberSkin(int rarity, int number) {
    return join("selectedSkinB", rarity, "", number);
}
inline std::string policeSkin(int rarity, int number) {
    return join("selectedSkinLE", rarity, "", number);
}

// --- the chosen vehicle and character; the number may be `dice`
inline constexpr std::string_view selectedRarity = "selectedRarity";
inline constexpr std::string_view selectedNumber = "selectedNumber";
inline constexpr std::string_view selectedRarityPerson = "selectedRarityPerson";
inline constexpr std::string_view selectedNumberPerson = "selectedNumberPerson";

// --- what the last run was set up with; the dice avoid it
inline constexpr std::string_view lastRandomRar = "lastRandomRar";
inline constexpr std::string_view lastRandomNum = "lastRandomNum";
inline constexpr std::string_view lastRandomRarPerson = "lastRandomRarPerson";
inline constexpr std::string_view lastRandomNumPerson = "lastRandomNumPerson";

inline constexpr std::string_view firstCharChosen = "firstCharChosen";  ///< 1 once the first selection is written
inline constexpr std::string_view money = "money";                      ///< coins

}  // namespace game::keys
