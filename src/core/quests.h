#pragma once

#include <string>

/// The quests by their names, for whoever sees a deed. A number is the quest's place in the `QuestTable` and in the
/// store, so it stays: a new main quest takes the place of a secret one, a side quest goes to the end.
namespace game::mainQuests {

enum : int {
    titleLetters,
    numberOne,
    zombieSmasher,
    keyToSuccess,
    bankRobbery,
    fireFighter,
    alienInvasion,
    swimSwimSwim,
    thatsATank,
    pilot,
    bigAir,
    performAStunt,
    theDefuser,
    busDriver,
    cowboyStandoff,
    alienHunter,
    keepThatTank,
    taxiDriver,
    garbageman,
    aroundTheWorld,
    zombieApocalypse,
    lookForMyRobocar,
    livingOnTheEdge,
    firstForRubies = 29,  ///< it and all behind it count the rubies won online
};

}  // namespace game::mainQuests

namespace game::sideQuests {

enum : int {
    policeBlasted,
    pointsScored,
    vehiclesOwned,
    charactersOwned,
    cashEarned,
    pointsFromRecords,
    distanceDriven,
    distanceWalked,
    swimmingStrokes,
    distanceSailed,
    bigJumps,
    narrowEscapes,
    upgradesMade,
    duplicatesWon,
    podiumsOnline,
    firstPlacesOnline,
};

}  // namespace game::sideQuests

/// Where the store has them.
namespace game::keys {

inline std::string mainQuestProgress(int quest) {
    return "mainQuestProgress" + std::to_string(quest);
}
inline std::string mainQuestClaimed(int quest) {
    return "mainQuestClaimed" + std::to_string(quest);
}
inline std::string sideQuestProgress(int quest) {
    return "sideQuestProgress" + std::to_string(quest);
}

}  // namespace game::keys
