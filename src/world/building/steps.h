#pragma once

#include <cmath>

namespace game {

/// A length in whole steps, cut towards zero, so that blocks of chance sizes still look built.
inline float steps(float length, float step) {
    return length - std::fmod(length, step);
}

}  // namespace game
