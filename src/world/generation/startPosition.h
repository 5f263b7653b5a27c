#pragma once

#include <optional>
#include <vector>

#include "platform/log.h"
#include "platform/random.h"
#include "world/generation/worldMap.h"

namespace game {

/// Where and how a run may begin.
struct StartRules {
    int regionMin = Region::city;
    int regionMax = Region::town;
    bool isRoyale = false;  ///< spread the players over the first island
    int myPosition = 0;     ///< this player's number in the match, from 0
    int playersAmount = 1;
};

/// Bounding box of an island's discs, in cells: the ground of an online match.
struct PlayBox {
    int royaleXMin = 0, royaleXMax = 0, royaleYMin = 0, royaleYMax = 0;
};
PlayBox playBox(const WorldMap& map);

/// A road cell to start from: on land, at the kerb and away from the sea.
Cell findStart(const WorldMap& map, const StartRules& rules, platform::Random& random, platform::Log& log);

/// Where a player of a match begins: at a kerb of his own, with a free street ahead. Those who flee stand near the
/// place. The others stand behind one of them and look towards him; or towards the place, when nobody flees. None where
/// there are not enough streets that aren't taken.
std::optional<Cell> startAround(const WorldMap& map, Cell place, int player, const std::vector<int>& fleeing = {},
                                std::vector<Cell> taken = {});

/// Yaw in degrees of a vehicle that stands along the road at a start cell.
int checkPlayerOrientation(const WorldMap& map, int i, int j);

/// Free ground in the open, where a helicopter can stand.
bool canPlaceHeli(const WorldMap& map, int i, int j);

}  // namespace game
