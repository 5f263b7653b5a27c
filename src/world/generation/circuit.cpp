#include <algorithm>
#include <utility>

#include "world/generation/worldGenerator.h"

namespace game {

namespace {

/// Draws a closed track inside an area: along its far side, down, back along the near side and up again. It turns on
/// even cells only, so that there is always ground between two stretches.
class TrackWalk {
public:
    TrackWalk(const MissionGround& ground, platform::Random& random)
        : ground_(ground), random_(random), isTrack_(static_cast<size_t>(ground.xSize) * ground.zSize) {}

    /// The cells of the track in order, relative to the area.
    std::vector<Cell> walk() {
        int closing = random_.range(2, 4);
        int first = random_.range(ground_.xSize / 4, ground_.xSize / 2);
        first += first % 2;
        row_ = random_.range(3 * (ground_.zSize / 4), ground_.zSize - 2);
        row_ -= row_ % 2;
        left_ = first - closing;
        for (int x = left_; x < first; ++x) mark({x, row_});

        at_ = {first, row_};
        do {
            mark(at_);
            points_.push_back(at_);
            step();
        } while (at_ != Cell{left_, row_});
        for (int x = left_; x < first; ++x) points_.push_back({x, row_});
        return std::move(points_);
    }

private:
    void step() {
        auto& [x, z] = at_;
        bool isEven = x % 2 == 0 && z % 2 == 0;
        int chance = random_.range(0, 100);
        if (heading_ == Cell{1, 0}) {
            bool goesOn = (x < ground_.xSize - 4 && chance > 29) || x <= 3 * (ground_.xSize / 4) || !isEven;
            if (!goesOn) heading_ = {0, -1};
        } else if (heading_ == Cell{0, -1}) {
            if (isEven && z < ground_.zSize / 2 && (z < 5 || chance < 30)) heading_ = {-1, 0};
        } else if (heading_ == Cell{-1, 0}) {
            if (isEven && (x <= left_ || chance <= 29)) {
                bool isFree = x > left_ && random_.range(0, 100) > 49;
                bool turnsDown = isFree ? z > 4 : z >= 5 && isTrack({x, z + 2});
                heading_ = {0, turnsDown ? -1 : 1};
            }
        } else if (isEven && x > left_ && (chance < 30 || isTrack({x, z + 2}))) {
            heading_ = {-1, 0};
        } else if (z >= row_) {
            ++x;  // back on the first row, towards the start
            return;
        }
        x += heading_.i;
        z += heading_.j;
    }

    void mark(Cell cell) { isTrack_[index(cell)] = true; }
    bool isTrack(Cell cell) const { return cell.j < ground_.zSize && isTrack_[index(cell)]; }
    size_t index(Cell cell) const { return static_cast<size_t>(cell.i) * ground_.zSize + cell.j; }

    const MissionGround& ground_;
    platform::Random& random_;
    std::vector<bool> isTrack_;
    std::vector<Cell> points_;
    int left_ = 0;  ///< column where the track closes
    int row_ = 0;   ///< row where it starts and closes; nothing lies beyond it
    Cell at_;
    Cell heading_ = {1, 0};
};

}  // namespace

void WorldGenerator::generateCircuit(const MissionGround& ground) {
    auto area = [this](Cell cell) { return map_.gebied(cell.i, cell.j); };
    auto setArea = [this](Cell cell, uint8_t code) { map_.gebied.set(cell.i, cell.j, code); };
    auto forEachCell = [&ground](auto visit) {
        for (int x = 0; x < ground.xSize; ++x) {
            for (int z = 0; z < ground.zSize; ++z) visit(Cell{ground.corner.i + x, ground.corner.j + z});
        }
    };

    std::vector<Cell>& points = map_.circuitPoints;
    points = TrackWalk(ground, random_).walk();
    forEachCell([&](Cell cell) { setArea(cell, Area::circuitGround); });
    for (Cell& point : points) {
        point = {point.i + ground.corner.i, point.j + ground.corner.j};
        setArea(point, Area::track);
    }

    // The finish needs a straight with free ground for the pits beside it. The row where the track starts has one.
    constexpr int straightLength = 6;
    Cell start, along, toPits;
    auto onStraight = [&](int s) { return Cell{start.i + s * along.i, start.j + s * along.j}; };
    auto beside = [&](int s, int side) {
        Cell cell = onStraight(s);
        return Cell{cell.i + side * toPits.i, cell.j + side * toPits.j};
    };
    auto isStraight = [&] {
        for (int s = 0; s < straightLength; ++s) {
            if (area(onStraight(s)) != Area::track || area(beside(s, 1)) != Area::circuitGround) return false;
        }
        return true;
    };
    do {
        start.i = random_.range(ground.corner.i, ground.corner.i + ground.xSize - 1);
        start.j = random_.range(ground.corner.j, ground.corner.j + ground.zSize - 1);
        bool alongI = random_.range(0, 2) == 0;
        along = alongI ? Cell{1, 0} : Cell{0, 1};
        toPits = alongI ? Cell{0, 1} : Cell{-1, 0};
    } while (!isStraight());

    for (int s = 1; s <= 4; ++s) {
        setArea(beside(s, 1), static_cast<uint8_t>(Area::pitLeft + s - 1));
        if (area(beside(s, -1)) == Area::circuitGround) setArea(beside(s, -1), Area::tribune);
    }
    setArea(onStraight(2), Area::startGrid);
    setArea(onStraight(3), Area::startGrid);
    setArea(onStraight(4), Area::finish);

    // The race starts at the finish and leaves the start grid behind.
    std::rotate(points.begin(), std::find(points.begin(), points.end(), onStraight(4)), points.end());
    if (points[1] != onStraight(5)) std::reverse(points.begin() + 1, points.end());

    forEachCell([&](Cell cell) {
        auto isTrack = [&](int i, int j) { return area({cell.i + i, cell.j + j}) == Area::track; };
        if (isTrack(0, 0) && (isTrack(0, 1) || isTrack(0, -1)) && (isTrack(1, 0) || isTrack(-1, 0))) {
            setArea(cell, Area::trackCorner);
        }
    });
}

}  // namespace game
