#pragma once

#include <array>
#include <vector>

namespace content {

/// What the walls of a hall send back of a sound, sample by sample.
class Room {
public:
    struct Answer {
        float left, right;
    };

    /// `seconds`: until only a thousandth is left.
    explicit Room(float seconds);

    Answer answer(float sample);

private:
    struct Wall {
        std::vector<float> way;  ///< what is still on its way back
        size_t at = 0;
        float kept = 0;  ///< share that comes back
        float dull = 0;  ///< each turn takes some of the treble
    };
    std::array<Wall, 4> walls_;
};

}  // namespace content
