#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "world/building/piecePool.h"
#include "world/generation/worldMap.h"

namespace game {

struct PlacedKind;

/// Vehicles that belong to a place: boats in harbours, aircraft on their pads, what events begin with. They are
/// laid with their tile and stay where they are; only some that were taken and left go back, by rules of their own.
class placedVehicles : public Component {
public:
    /// Fills the pools with what the two mission areas and the two city specials of this map need.
    void load(const std::array<int, 2>& missions, const std::array<int, 2>& specials);

    /// Lays vehicles of a kind at a cell, with the tile's yaw. Refuses silently: none are free, or one stands there.
    void place(std::string_view type, int i, int j, int rotation, int amount);

private:
    struct Pool {
        const PlacedKind* kind;
        PiecePool copies;
    };
    bool isTaken(const vec3& place) const;
    void setUp(SceneObject& vehicle, const PlacedKind& kind, Cell cell);

    std::vector<Pool> pools_;
};

}  // namespace game
