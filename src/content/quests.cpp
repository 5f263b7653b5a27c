#include "content/quests.h"

namespace content {

namespace {

using game::mainQuest;

constexpr int none = -1;

/// `vehicle` and `character` are the prizes: numbers of the mystery collection, which nothing else gives away.
mainQuest quest(const char* name, int text, int target, int vehicle, int character) {
    return {.questName = name,
            .languageID = text,
            .maxTarget = target,
            .isVehicle = vehicle != none,
            .unlockIdVeh = vehicle,
            .isCharacter = character != none,
            .unlockIdChar = character};
}

mainQuest secret() {
    return quest("^ ^ ^", none, mainQuest::toCome, none, none);
}

mainQuest rubies(int amount, int vehicle, int character) {
    return quest("rubies won online", 356, amount, vehicle, character);
}

}  // namespace

// In the order of core/quests.h. Two prizes are needed for other quests and so belong to easy ones: the general (2)
// keeps the tank, and the robot car (7) is what its owner looks for.
game::QuestTable questTable() {
    return {
        {
            quest("collect all title letters", 26, 10, none, 1),
            quest("number 1", 22, 1, 5, none),
            quest("zombie smasher", 7, 1, none, 9),
            quest("key to success", 27, 1, 3, 5),
            quest("bank robbery", 28, 1, 6, none),
            quest("fire fighter", 23, 1, 0, none),
            quest("alien invasion", 29, 1, none, 0),
            quest("swim swim swim", 30, 1000, 4, 6),
            quest("thats a tank", 31, 1, none, 2),
            quest("pilot", 24, 1, 12, none),
            quest("big air", 70, 1, 7, none),
            quest("perform a stunt", 33, 1, none, 11),
            quest("the defuser", 34, 25, 11, none),
            quest("bus driver", 35, 5, none, 8),
            quest("cowboy standoff", 36, 1, none, 12),
            quest("alien hunter", 88, 20, 13, none),
            quest("keep that tank", 37, 1, 2, none),
            quest("taxi driver", 38, 5, 8, none),
            quest("garbageman", 39, 25, 1, none),
            quest("around the world", 40, 1, none, 4),
            quest("zombie apocalypse", 25, 1, none, 3),
            quest("look for my robocar", 41, 1, none, 7),
            quest("living on the edge", 42, 1, 14, none),
            secret(),
            secret(),
            secret(),
            secret(),
            secret(),
            secret(),
            rubies(250, 10, none),
            rubies(700, none, 10),
            rubies(1375, none, 13),
            rubies(1950, 9, 14),
        },
        {
            // name, text, first target, present, end. Targets double with each claim, so they begin at what a beginner
            // does in his first runs: he finds a present after nearly each of them.
            {"police caught in a blast", 340, 1, 2},
            {"points scored", 341, 100, 1},
            {"vehicles owned", 342, 3, 3, 72},  // of 72 that count
            {"characters owned", 343, 3, 3, 72},
            {"cash earned", 344, 100, 2},
            {"points from records", 345, 150, 2},
            {"distance driven", 346, 500, 1},
            {"distance walked", 347, 100, 0},
            {"swimming strokes", 348, 20, 0},
            {"distance sailed", 349, 250, 1},
            {"big jumps", 350, 1, 2},
            {"narrow escapes", 351, 1, 2},
            {"upgrades made", 352, 2, 2, 1024},  // 2048 would be more than there are
            {"duplicates won", 353, 2, 1},
            {"podiums online", 354, 1, 3},
            {"first places online", 355, 1, 4},
        },
    };
}

}  // namespace content
