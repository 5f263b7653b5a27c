/*
 * Sends each sample round four delay lines that feed one another, and gives the differences within
 * two pairs as left and right.
 */
#include "content/sounds/room.h"

#include <cmath>

#include "content/sounds/wave.h"

namespace content {

Room::Room(float seconds) {
    // Four different primes, so echoes of different walls seldom coincide.
    constexpr std::array<size_t, 4> lengths = {1237, 1601, 2053, 2441};
    for (size_t i = 0; i < walls_.size(); ++i) {
        walls_[i].way.resize(lengths[i]);
        // In the given time a wall is passed seconds * sampleRate / length times, and this share
        // to that power is a thousandth.
        walls_[i].kept = std::pow(10.0f, -3.0f * static_cast<float>(lengths[i]) / (seconds * sampleRate));
    }
}

Room::Answer Room::answer(float sample) {
    std::array<float, 4> back{};
    for (size_t i = 0; i < walls_.size(); ++i) {
        Wall& wall = walls_[i];
        wall.dull += (wall.way[wall.at] - wall.dull) * 0.6f;
        back[i] = wall.dull * wall.kept;
    }
    const float half = 0.5f * (back[0] + back[1] + back[2] + back[3]);  // each wall answers all others
    for (size_t i = 0; i < walls_.size(); ++i) {
        Wall& wall = walls_[i];
        wall.way[wall.at] = sample + half - back[i];
        if (++wall.at == wall.way.size()) wall.at = 0;
    }
    return {back[0] - back[1], back[2] - back[3]};
}

}  // namespace content
