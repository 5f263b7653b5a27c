#pragma once

#include <string>
#include <vector>

#include "platform/image/image.h"
#include "platform/math.h"

namespace game {

/// What one vehicle of the collection is and can do.
struct VehicleStats {
    std::string name;         ///< shown on the selection screen, in no language
    std::string type;         ///< "casual", "suv", "sport", "vanOrTruck", "bus" or "taxi": its handling and its song
    float motorPower = 1;     ///< drive force / 12500
    float maxSpeed = 22;      ///< units/s
    float handling = 0.8f;    ///< handling bias; the tyres' friction follows from it
    float driveSlip = 5;      ///< units/s that its wheels may spin
    float cornerBraking = 1;  ///< factor of the braking while it steers
    int health = 1000;
    int mass = 1200;  ///< kg
    int paint = 0;    ///< default colour, index in `paintColours`

    // How its engine sounds
    int engine = 0;  ///< index in the list of engine sounds
    int gears = 5;
    float pitch = 1.6f;  ///< at most
    int rpm = 7000;      ///< at most; changes up there
    int rpmRatio = 16;   ///< turns of the engine for one of the wheels
    float volume = 1;    ///< factor
};

/// The vehicles of a rarity (0 common .. 4 mystery) by number. This is the one list for all who show, count or draw
/// them.
const std::vector<VehicleStats>& vehicleTable(int rarity);

/// The paints by colour index, in the order of the selection screen's buttons: 8 rows of 13.
const std::vector<platform::Colour>& paintColours();

/// A paint as renderers take it, and the shade for the darker parts. Very dark paints go below 0 there.
inline platform::vec4 tint(platform::Colour paint, bool dark) {
    const float less = dark ? 30.0f : 0.0f;
    return {(paint.red - less) / 255, (paint.green - less) / 255, (paint.blue - less) / 255, 1};
}

}  // namespace game
