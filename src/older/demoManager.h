#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "core/game.h"

namespace game {

class moduleBuilderScript;

/// Lays out a street to show the world's pieces: a block of each region side by side, with crossings, a canal and a
/// railway. Nothing in the game starts it; a scene that carries it calls `build` once.
class demoManager : public Component {
public:
    // --- scene values; chances in percent
    Ref<moduleBuilderScript> moduleBuilder;
    int gridSize = 16;              ///< cells of a block's side
    int buildingChance = 0;         ///< of a building beside a pavement
    bool onlyBuildFaceSide = true;  ///< no building turns its back
    int landObjectsChance = 20, stoepObjectsChance = 40, roadObjectsChance = 20, waterObjectsChance = 20;
    std::map<std::string_view, Template> pieces;  ///< "roadRecht", "stoepCorner", "waterBridge" and so on

    void build();
    /// Five cars that loop along a road: its yaw, and its cell across.
    void addTraffic(int richting, int location);

private:
    enum Layer : uint8_t { road = 1, stoep = 2, water = 4, trein = 8, building2x2 = 16, inrit = 32 };
    struct Cell {
        int i, j;
    };

    int length() const { return 3 * gridSize; }
    bool has(int i, int j, int layers) const;  ///< any of them; nothing lies outside
    bool isInside(Cell cell) const;            ///< not at the edge
    void mark(int i, int j, int layers) { layers_[i * gridSize + j] |= static_cast<uint8_t>(layers); }

    void buildGrid();
    void layLines();
    void put2x2(Cell cell);
    void putRoad(Cell cell);
    void putStoep(Cell cell);
    void putBuilding(Cell cell);
    void putLand(Cell cell);
    void putWater(Cell cell);
    void putTrein(Cell cell);
    void put(std::string_view piece, Cell cell, float height, int yaw);
    void addSmallObject(Cell cell, float height, std::string_view kind, int chance, int yaw);

    int checkRoadConnected(Cell cell) const;
    int amountStoepConnected(Cell cell) const;
    bool checkifCorner(Cell cell) const;
    bool isNextTo(Cell cell, int layers) const;
    /// The first of the four corners without a road: 0 .. 3; 4: all have one.
    int openCorner(Cell cell) const;

    std::vector<uint8_t> layers_;
};

/// A car of that street: drives along, and begins anew at the other end.
class demoTrafficController : public Component {
public:
    float speed = 10;  ///< units/s
    int richting = 0;  ///< 0 towards -z, 1 towards -x, 2 towards +z, 3 towards +x

    void onFrame() override;
};

}  // namespace game
