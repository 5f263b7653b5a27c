#pragma once

#include <cstdint>

namespace game {

/// Side of a map cell in world units. Cell (i, j) is centred at (8i, 0, 8j).
inline constexpr int cellSize = 8;

/// `continentNumber` of open ocean; islands carry their level theme, 0..5.
inline constexpr int oceanLevel = 10;

/// Level themes there are; every island has one of its own.
inline constexpr int levelThemes = 6;

/// Values of the layer `region`.
struct Region {
    enum Code : uint8_t { city = 0, town = 1, innerCountryside = 2, outerCountryside = 3 };
};

/// Values of the layer `gebied`: what a cell is set aside for. Special ground is ordered so that ranges can be tested.
struct Area {
    enum Code : uint8_t {
        none = 0,
        circuitGround = 1,  ///< inside the race circuit, but neither track nor building
        plotBehindSidewalk = 2,
        plotAtBeach = 4,
        plotInCity = 5,
        plotInTown = 6,
        plotElsewhere = 7,
        block2x2 = 8,   ///< one of the four cells of a large building
        sidewalk = 11,  ///< on a road cell: a pedestrian crossing
        corner = 12,
        yachtHarbour = 13,
        industrialHarbour = 14,
        beach = 15,
        rock = 16,
        platform = 17,
        park = 23,
        firstSpecial = 30,  ///< from here on: special ground, which rivers and parks keep off

        finish = 30,
        startGrid = 31,
        track = 32,
        trackCorner = 33,
        pitLeft = 34,
        pitMiddle = 35,
        pitRight = 36,
        finishTower = 37,
        tribune = 38,
        lastCircuit = 39,

        zombies = 49,
        plainGround = 70,  ///< of the airport and the army base
        industry = 85,
        firstAmusementPark = 86,  ///< plain ground of the park
        clownCar = 92,
        lastAmusementPark = 92,
        bankCop = 93,
        bankGround = 94,
        bankBuilding = 95,
    };
};

/// City specials, as `specialArray` and `specialGebiedID` hold them; 0 is none.
struct Special {
    enum Kind : uint8_t { none = 0, zombies = 1, armyBase = 2, airport = 3, amusementPark = 4, bank = 5 };
};

/// Mission areas in the countryside, as `gebiedID` holds them; 0 is none.
struct MissionArea {
    enum Kind : uint8_t { none = 0, circuit = 1, industry = 2 };
};

}  // namespace game
