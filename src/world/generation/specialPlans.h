#pragma once

#include <string_view>

#include "world/generation/mapCodes.h"

namespace game {

/// What a letter in the plan of a city special stands for.
struct SpecialPiece {
    char letter;
    uint8_t area;  ///< what the map keeps of it
    std::string_view name = "fill";
    int rotation = 90;  ///< degrees
    int scale = 1;      ///< -1 mirrors the piece along its own x

    std::string_view vehicle = {};  ///< that may stand there
    int heading = 0;                ///< of it, in degrees
    int amount = 1;                 ///< so many at once
};

/// Side of a street block with the streets around it, which stay streets, in cells.
inline constexpr int specialSize = 12;

/// What a new special, a Special::Kind, has in a row and column of its block.
const SpecialPiece& plannedPiece(int kind, int row, int column);

/// What stands on a cell that the map sets aside for a special; none where it doesn't.
const SpecialPiece* specialPieceAt(int area, int i, int j);

}  // namespace game
