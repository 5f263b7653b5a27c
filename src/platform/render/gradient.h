#pragma once

#include <vector>

#include "platform/math.h"

namespace platform {

/// A colour that changes along the way from 0 to 1.
struct Gradient {
    struct Key {
        float place;  ///< 0..1, rising from key to key
        vec3 colour;
    };
    std::vector<Key> keys;

    vec3 at(float place) const {
        if (keys.empty()) return vec3(1);
        for (size_t n = 1; n < keys.size(); ++n)
            if (place < keys[n].place) {
                const Key &from = keys[n - 1], &to = keys[n];
                return lerp(from.colour, to.colour, (place - from.place) / (to.place - from.place));
            }
        return keys.back().colour;
    }
};

}  // namespace platform
