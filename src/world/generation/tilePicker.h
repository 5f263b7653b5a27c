#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/random.h"
#include "world/generation/worldMap.h"

namespace game {

/// What the run is like at the moment when a tile is picked. It decides on things to place, never on the ground.
struct TileConditions {
    bool isRoyale = false;
    bool isGameStarted = false;
    int wantedLevel = 0;          ///< `copsManager.currentLevel`
    bool isGarbageTruck = false;  ///< an event looks for roads for its garbage
    bool isCowboy = false;        ///< an event looks for a village road for its cowboy
    int activeLevelInt = 0;       ///< level theme under the player
};

/// Something that comes into the world with a tile. Whoever makes its kind reads what he needs of the rest.
struct TileSpawn {
    enum Kind {
        coin,
        trash,
        cowboy,
        titleLetter,  ///< the next one that is missing
        trafficCar,   ///< of the region, if `random` allows it
        pedestrian,   ///< of the region, if `random` allows it
        gebiedItem,   ///< `amount` vehicles of that `type`, which belong to the place
        other         ///< a vehicle of that `type`, if `random` allows it
    };
    Kind kind;
    int i = 0, j = 0;  ///< cell; not always the tile's own
    int rotation = 0;  ///< degrees
    std::string_view type = {};
    int amount = 1;
    int random = 0;  ///< 0..99; the operation decides with it whether and what
    int region = 0;
};

/// Which map piece stands on a cell, and how.
struct Tile {
    enum Source {
        none,         ///< nothing fits: the caller lays its plain fill
        global,       ///< moduleBuilder.getGlobalItem(level, region, name, hasHeli, i, j)
        special,      ///< moduleBuilder.getGebiedItem(name)
        building,     ///< moduleBuilder.buildSimpleBuildingAtLocation(region, i, j, (0, rotation, 0)), on ground of its
                      ///< own
        building2x2,  ///< moduleBuilder.build2x2AtLocation(region, i, j, (0, rotation, 0))
    };
    Source source = none;
    std::string name;
    int level = 0;         ///< level theme of the cell, 10 on ocean
    int region = 0;        ///< whose set the piece comes from
    int rotation = 0;      ///< whole degrees about the vertical, -270..450
    int scale = 1;         ///< -1 mirrors the piece along its own x
    bool hasHeli = false;  ///< keep small objects off the piece; on a T-junction: water is near
    std::vector<TileSpawn> spawns;
};

/// The ground follows from the map alone, but for a few variants that are drawn; what is placed on it is drawn anew at
/// each visit.
Tile pickTile(const WorldMap& map, int i, int j, const TileConditions& conditions, platform::Random& random);

/// Where the police can close a road: true on a straight piece, with the block's rotation.
bool canRoadBlock(const WorldMap& map, int i, int j, int& rotation);

}  // namespace game
