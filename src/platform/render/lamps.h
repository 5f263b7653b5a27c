#pragma once

#include <array>

#include "platform/render/texture.h"

namespace platform {

/// How things of one colour light the ground around them while they shine.
struct LampLight {
    vec3 colour{0};           ///< 1 is as bright as by day
    float reach = 0;          ///< units; 0 lights nothing
    float beamWidth = 0;      ///< units at its end, of a light that points ahead; 0 shines all round
    float highest = 100;      ///< units: further up it lights nothing
    bool takesPaint = false;  ///< multiplied by the palette's colour
};

/// By slot of the palettes, in `engine().tables`. So everything that has a lamp in its model lights the street,
/// wherever it stands or falls.
struct LampLights : std::array<LampLight, Texture::paletteSlots> {
    LampLight player;  ///< a breath of light, so that he is never lost
};

}  // namespace platform
