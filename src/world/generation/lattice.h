#pragma once

namespace game {

/// All streets lie on one lattice of this pitch, so that blocks that overlap share their lines.
inline constexpr int streetPitch = 12;

/// The nearest line of the street lattice.
inline int snapToStreets(int coordinate) {
    int rest = coordinate % streetPitch;
    return rest <= streetPitch / 2 ? coordinate - rest : coordinate + streetPitch - rest;
}

}  // namespace game
