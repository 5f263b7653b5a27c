#include "world/generation/specialPlans.h"
#include "world/generation/worldGenerator.h"

namespace game {

namespace {

constexpr Cell escapeCar = {8, 5};  // in the bank's block

}  // namespace

void WorldGenerator::determineCitySpecials() {
    auto& [first, second] = map_.specialArray;
    first = random_.range(Special::zombies, Special::bank + 1);
    do {
        second = random_.range(Special::zombies, Special::bank + 1);
    } while (second == first);
}

/// Lays the next special of the map with its lowest cell at (f, h). It covers one street block and the street cells
/// beside it, which stay streets.
void WorldGenerator::generateSpecialAt(int f, int h) {
    if (settings_.isRoyale) return;
    int kind = map_.specialArray[currentGeneratingCounter_++];
    map_.questionMarks.push_back({{f + specialSize / 2, h + specialSize / 2}, kind, false});
    for (int r = 0; r < specialSize; ++r) {
        for (int c = 0; c < specialSize; ++c) map_.gebied.set(f + r, h + c, plannedPiece(kind, r, c).area);
    }
    if (kind == Special::bank) {
        map_.vluchtAutoI = f + escapeCar.i;
        map_.vluchtAutoJ = h + escapeCar.j;
    }
}

/// A town park: paths that lead from entry to entry of a square between the streets.
void WorldGenerator::create6x6Matrix(int f, int h) {
    constexpr int size = 8;
    if (map_.gebied(f, h) > Area::firstSpecial) return;
    for (int r = 0; r < size; ++r) {
        for (int c = 0; c < size; ++c) {
            if (map_.gebied(f + r, h + c) == Area::park) return;
        }
    }

    struct Entry {
        int row, column;
        bool isHorizontal;  ///< lies on the first or last row, and its path leads to other rows
    };
    std::vector<Entry> entries(random_.range(2, 5));
    bool isHorizontal = random_.range(0, 2) != 1;
    bool isLowSide = random_.range(0, 2) != 1;
    for (Entry& entry : entries) {
        int along = random_.range(1, size - 1);
        isLowSide = isLowSide == isHorizontal;
        int side = isLowSide ? 0 : size - 1;
        entry = isHorizontal ? Entry{side, along, true} : Entry{along, side, false};
        isHorizontal = !isHorizontal;
    }

    bool path[size][size] = {};
    auto isPath = [&](int r, int c) { return r >= 0 && r < size && c >= 0 && c < size && path[r][c]; };
    for (size_t p = 0; p < entries.size(); ++p) {
        const Entry& from = entries[p];
        const Entry& to = entries[(p + 1) % entries.size()];
        int r = from.row, c = from.column;
        int step = (from.isHorizontal ? from.row : from.column) == 0 ? 1 : -1;
        for (int n = 0; n < size; ++n) {
            path[r][c] = true;
            bool reachesLine = from.isHorizontal ? r == to.row : c == to.column;
            if (reachesLine || isPath(r + 1, c) + isPath(r - 1, c) + isPath(r, c + 1) + isPath(r, c - 1) > 1) break;
            (from.isHorizontal ? r : c) += step;
        }
    }
    for (int r = 0; r < size; ++r) {
        for (int c = 0; c < size; ++c) {
            if (path[r][c]) map_.gebied.set(f + r, h + c, Area::park);
        }
    }
}

}  // namespace game
