#pragma once

#include <initializer_list>

#include "world/generation/tilePicker.h"

namespace game {

/// The rules for one cell. Neighbours are named by their offset from it.
///
/// A piece has a front, a bank, a kerb at a fixed place of its own frame. Most rules therefore try the rotations in
/// turn and take the one that brings this place to where the map has it: `turned(1, 0, rotation)` is the neighbour that
/// lies at the piece's own +x.
class TilePicker {
public:
    TilePicker(const WorldMap& map, int i, int j, const TileConditions& conditions, platform::Random& random);

    Tile pick();

private:
    struct Offset {
        int i, j;
    };
    static Offset turned(int x, int z, int rotation);

    template <class Test>
    static int firstRotation(std::initializer_list<int> rotations, int otherwise, Test test) {
        for (int rotation : rotations) {
            if (test(rotation)) return rotation;
        }
        return otherwise;
    }

    // The map around the cell
    bool road(Offset o) const { return map_.wegMatrix(i_ + o.i, j_ + o.j); }
    bool street(Offset o) const { return road(o) || map_.roadGrid(i_ + o.i, j_ + o.j); }
    bool lane(Offset o) const { return road(o) || map_.villageRoad(i_ + o.i, j_ + o.j); }
    bool river(Offset o) const { return map_.riverMatrix(i_ + o.i, j_ + o.j); }
    bool water(Offset o) const { return river(o) || map_.isOpenSea(i_ + o.i, j_ + o.j); }
    bool rail(Offset o) const { return map_.railwayMatrix(i_ + o.i, j_ + o.j); }
    bool ocean(Offset o) const { return map_.waterMatrix(i_ + o.i, j_ + o.j); }
    bool border(Offset o) const { return map_.border(i_ + o.i, j_ + o.j); }
    int area(Offset o) const { return map_.gebied(i_ + o.i, j_ + o.j); }
    int region(Offset o = {0, 0}) const { return map_.region(i_ + o.i, j_ + o.j); }
    int roadsAround(Offset o, int range) const { return map_.amountRoadsConnected(i_ + o.i, j_ + o.j, range); }
    template <class Test>
    static int countDirect(Test test) {
        return test(Offset{1, 0}) + test(Offset{-1, 0}) + test(Offset{0, 1}) + test(Offset{0, -1});
    }
    template <class Test>
    static int countDiagonal(Test test) {
        return test(Offset{1, 1}) + test(Offset{1, -1}) + test(Offset{-1, 1}) + test(Offset{-1, -1});
    }

    int draw(int count) { return random_.range(0, count); }
    void spawn(TileSpawn::Kind kind, int rotation = 0);
    void placeGebiedItem(std::string_view type, int rotation, int amount = 1, Offset at = {0, 0});
    void placeOther(std::string_view type, int rotation);

    void take(std::string_view name, int region, Tile::Source source = Tile::global);

    // Rule sets
    void determineLand();
    int rotationToRoad(int otherwise) const;
    void determineTownBlock();
    void determineVillageBlock();
    void determinePark();
    void determineSidewalk();
    void determineCorner();
    void placeAircraft();
    void determineSpecial(std::string_view fill);
    void determineCircuit();
    void determineIndustry();
    void determinePlatform();

    void determineBeach();
    void determineRock();
    void determineBorder();

    void determineYachtHarbour();
    void determineIndustrialHarbour();
    void determineWater();
    bool isNextToHarbour(Offset at, int code, int& rotation) const;
    bool canMoor(Offset at, int rotation, int code) const;

    void determineRoad();
    void determineVillageRoad();
    void determineRiver();
    void determineRailway();
    int countRivers(int range) const;
    bool hasJump() const;
    bool isMirrored(std::string_view name) const;
    int riverRotation(std::string_view name) const;
    int roadRotation(std::string_view name) const;
    int trainRotation(std::string_view name) const;

    const WorldMap& map_;
    const TileConditions& conditions_;
    platform::Random& random_;
    int i_, j_;
    Tile tile_;
};

}  // namespace game
