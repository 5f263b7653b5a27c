#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

#include "world/generation/mapCodes.h"

namespace game {

struct Cell {
    int i = 0;  ///< along world x
    int j = 0;  ///< along world z

    bool operator==(const Cell&) const = default;
};

/// One number per map cell. Reading outside the map gives the layer's empty value; writing there does nothing.
class Layer {
public:
    void allocate(int sizeX, int sizeY, uint8_t empty) {
        sizeX_ = sizeX;
        sizeY_ = sizeY;
        empty_ = empty;
        cells_.assign(static_cast<size_t>(sizeX) * sizeY, empty);
    }

    uint8_t operator()(int i, int j) const { return contains(i, j) ? cells_[index(i, j)] : empty_; }

    void set(int i, int j, uint8_t value) {
        if (contains(i, j)) cells_[index(i, j)] = value;
    }

    /// Every value, j running fastest.
    const std::vector<uint8_t>& cells() const { return cells_; }

private:
    bool contains(int i, int j) const {
        return static_cast<unsigned>(i) < static_cast<unsigned>(sizeX_) &&
               static_cast<unsigned>(j) < static_cast<unsigned>(sizeY_);
    }
    size_t index(int i, int j) const { return static_cast<size_t>(i) * sizeY_ + j; }

    int sizeX_ = 0;
    int sizeY_ = 0;
    uint8_t empty_ = 0;
    std::vector<uint8_t> cells_;
};

/// An island is three discs that touch or overlap; streets gather around its four points.
struct Island {
    static constexpr int discs = 3;

    int level = 0;                              ///< level theme
    std::array<Cell, discs + 1> points;         ///< the centres of the discs, then the main point
    std::array<int, discs> squaredRadius = {};  ///< of the discs, in cells
};

struct TrainLine {
    Cell begin;         ///< last plain cell before the track
    Cell end;           ///< first water cell behind it
    int direction = 0;  ///< 0 along j, 1 along i
};

/// A place that the pause map marks with a question mark until the player has been there.
struct QuestionMark {
    Cell cell;
    int missionID = 0;  ///< a Special::Kind in a city, else a MissionArea::Kind
    bool notInCity = false;
};

/// The whole world, cell by cell, and what generation found out on its way. It does not change during play,
/// but for crossings that turn out to be plain sidewalk when their tile is picked.
class WorldMap {
public:
    int gridSizeX = 0;
    int gridSizeY = 0;

    Layer continentNumber;  ///< level theme of the island, 0..5; `oceanLevel` on open ocean
    Layer landMatrix;       ///< plain land: neither ocean, river nor railway
    Layer waterMatrix;      ///< ocean
    Layer wegMatrix;        ///< road, two cells wide
    Layer riverMatrix;      ///< river or canal
    Layer railwayMatrix;    ///< railway track
    Layer roadGrid;         ///< street inside a city or town
    Layer gebied;           ///< Area::Code
    Layer region;           ///< Region::Code
    Layer villageRoad;      ///< narrow road of a village
    Layer sidewalkMatrix;   ///< pedestrians walk here
    Layer cityZoneMatrix;   ///< core of a city
    Layer townZoneMatrix;   ///< town, with a margin around it
    Layer border;           ///< strip between two islands that touch

    std::vector<Island> islands;
    std::array<int, 2> specialArray = {};  ///< Special::Kind of the two city specials; 0 online
    std::array<int, 2> gebiedID = {};      ///< MissionArea::Kind of the two mission areas; 0 online
    int vluchtAutoI = 0;                   ///< cell of the bank's escape car; 0, 0 without a bank
    int vluchtAutoJ = 0;
    std::vector<QuestionMark> questionMarks;
    std::vector<TrainLine> trainLines;
    std::vector<Cell> reverbZones;    ///< middles of the largest city blocks
    std::vector<Cell> firePositions;  ///< cells of the industrial zone that may burn
    std::vector<Cell> circuitPoints;  ///< the race track in driving order, from the finish on

    void allocate(int sizeX, int sizeY);

    bool contains(Cell cell) const { return cell.i >= 0 && cell.j >= 0 && cell.i < gridSizeX && cell.j < gridSizeY; }

    /// Road cells among the four that lie `range` cells away along the axes.
    int amountRoadsConnected(int i, int j, int range) const;
    /// Cells of roads or streets among the eight neighbours.
    int amountRoadsConnectedAll(int i, int j) const;
    /// Cells of village roads among the eight neighbours.
    int amountVillageRoadConnected(int i, int j) const;
    /// A junction lies three cells away, so that pedestrians may cross here.
    bool checkIfPedestianCross(int i, int j) const;
    /// Ocean, or the edge of the map, exactly `range` cells away along an axis.
    bool isNearOcean(int i, int j, int range) const;
    /// Ocean with nothing in it: beaches, rocks and harbours reach out into the water.
    bool isOpenSea(int i, int j) const;
    /// A border strip lies within half a generation window.
    bool isNearBorder(int i, int j) const;

    /// Side of the window that decides what is near. The streamed window may be wider on a wide screen, but the world
    /// must not depend on the screen.
    static constexpr int generationWindow = 10;
};

}  // namespace game
