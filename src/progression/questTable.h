#pragma once

#include <string>
#include <vector>

namespace game {

/// A quest that is fulfilled once, for a prize that can't be had otherwise.
struct mainQuest {
    std::string questName = {};  ///< English name, shown while languageID is -1
    int languageID = -1;         ///< entry of the name in the texts
    int maxTarget = 1;           ///< progress that fulfils it; `toCome`: there is no way to do it yet
    bool isVehicle = false;      ///< the prize is a mystery vehicle
    int unlockIdVeh = 0;         ///< its number
    bool isCharacter = false;    ///< the prize is a mystery character
    int unlockIdChar = 0;        ///< its number
    int rewardLevel = 4;         ///< 0..4: look of its present

    static constexpr int toCome = 999;
};

/// A quest that pays coins and comes back twice as large.
struct sideQuest {
    std::string questName = {};  ///< English name, shown while languageID is -1
    int languageID = -1;         ///< entry of the name in the texts
    int stepSize = 1;            ///< first target; each claim doubles it
    int rewardLevel = 0;         ///< 0..4: coins and look
    int maxTarget = 0;           ///< the quest ends when its target passes this; 0: never
};

/// All quests, in `engine().tables`. A quest's number is its place, in the store too, so none may move.
struct QuestTable {
    std::vector<mainQuest> mainQuests;
    std::vector<sideQuest> sideQuests;
};

}  // namespace game
