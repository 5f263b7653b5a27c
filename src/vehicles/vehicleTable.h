#pragma once

#include <string>
#include <vector>

#include "core/collectionTable.h"
#include "core/game.h"

namespace game {

/// What single vehicles can do and most can't; a row adds them up.
namespace talents {
enum Talent : unsigned {
    trackless = 1 << 0,        ///< runs on air or runners: leaves no tracks and makes no tyre sounds
    ownGrip = 1 << 1,          ///< runners or tracks: its grip does not follow from its handling
    hovers = 1 << 2,           ///< glides with little grip
    drifts = 1 << 3,           ///< goes sideways through every corner
    rams = 1 << 4,             ///< deals double damage in collisions
    bursts = 1 << 5,           ///< explodes instead of being wrecked, once, and drives on
    oldFilm = 1 << 6,          ///< makes the world look like an old film
    doublesCoins = 1 << 7,     ///< coins count twice
    lostRobot = 1 << 8,        ///< the car that the robot's boy looks for
    collectsGarbage = 1 << 9,  ///< finds garbage on the roads
};
}  // namespace talents

/// What one vehicle of the collection is and can do.
struct VehicleStats {
    std::string name;         ///< shown on the selection screen, in no language
    std::string type;         ///< "casual", "suv", "sport", "vanOrTruck", "bus" or "taxi": its handling and its song
    float motorPower = 1;     ///< drive force / 12500
    float maxSpeed = 22;      ///< units/s
    float handling = 0.8f;    ///< handling bias; the tyres' friction follows from it
    float driveSlip = 5;      ///< units/s that its wheels may spin
    float cornerBraking = 1;  ///< factor of the braking while it steers
    float stopping = 16;      ///< units that it takes from full speed to a standstill; the player sees 25 ahead
    float softness = 1;       ///< of its springs
    float steadiness = 1;     ///< 0..1: how much it helps against slides
    float offRoad = 0;        ///< 0..1: how little soft ground slows it
    int health = 1000;
    int mass = 1200;         ///< kg
    int paint = 0;           ///< default colour, index in `Paints`
    unsigned abilities = 0;  ///< its `talents`
    bool can(talents::Talent talent) const { return abilities & talent; }

    // How its engine sounds
    int engine = 0;  ///< index in the list of engine sounds
    int gears = 5;
    float pitch = 1.6f;  ///< at most
    int rpm = 7000;      ///< at most; changes up there
    int rpmRatio = 16;   ///< turns of the engine for one of the wheels
    float volume = 1;    ///< factor
};

/// The vehicles of the collection by rarity and number, in `engine().tables`: the one list for all who show, count or
/// draw them.
struct VehicleTable : CollectionTable<VehicleStats> {};

/// Whether the vehicle that the player has chosen can do that, whatever he drives now; the dice choose none.
bool chosenCan(const Engine& engine, talents::Talent talent);

/// The paints by colour index, in the order of the selection screen's buttons: 8 rows of 13. In `engine().tables`.
struct Paints : std::vector<platform::Colour> {};

/// A paint as renderers take it, and the shade for the darker parts. Very dark paints go below 0 there.
inline platform::vec4 tint(platform::Colour paint, bool dark) {
    const float less = dark ? 30.0f : 0.0f;
    return {(paint.red - less) / 255, (paint.green - less) / 255, (paint.blue - less) / 255, 1};
}

}  // namespace game
