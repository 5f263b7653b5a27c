#pragma once

#include <string_view>
#include <vector>

#include "core/game.h"

namespace game {

/// Whom a blast passes by; a row adds them up.
namespace spared {
enum Spared : unsigned {
    nobody = 0,
    walker = 1 << 0,      ///< the player on foot
    driver = 1 << 1,      ///< what the player drives
    tanks = 1 << 2,       ///< of the police
    parked = 1 << 3,      ///< helicopters that one can get into
    marked = 1 << 4,      ///< tagged "noHit"
    shots = 1 << 5,       ///< other rockets on their way
    collection = 1 << 6,  ///< cars of the collection
    events = 1 << 7,      ///< vehicles of the activity events
    officers = 1 << 8,    ///< on foot
    // all but these:
    butPolice = 1 << 9,
    butPoliceAndAircraft = 1 << 10,
    butEvents = 1 << 11,
};
constexpr unsigned byMines = walker | tanks | parked | marked | shots;
constexpr unsigned byPresents = walker | marked | collection | events;
}  // namespace spared

/// An explosion: whom it reaches, how hard it pushes, and what it breaks.
struct Blast {
    enum Law {
        whole,       ///< whoever is within reach takes all of the damage
        byDistance,  ///< the damage divided by the units to the vehicle
        inSteps,     ///< `lessPerUnit` off for each whole unit, none from 7 on, and half a second later
    };

    std::string_view sound;
    float reach;            ///< units
    float force;            ///< for one physics step
    float helicopterForce;  ///< the same for helicopters
    float upward;           ///< units by which the centre is lowered to throw things up
    float lowered;          ///< units by which it really lies lower
    unsigned notPushed;     ///< `spared`
    unsigned notDamaged;    ///< `spared`
    Law law;
    int damage;
    int lessPerUnit = 0;
    int helicopterShare = 1;   ///< helicopters take only this part of the damage: 12 is a twelfth
    float fadesWithin = 1e6f;  ///< units at which nothing is left of the force

    Blast times(float factor) const;  ///< weaker or stronger
};

/// All explosions of the game. A force of 500000 throws a car 5 units high and a jeep 2.
namespace blasts {
using namespace spared;
using enum Blast::Law;
// clang-format off
//                                      sound           reach   force, on helis    up  low not pushed                not damaged             damage
inline constexpr Blast wreck         {"explode",          10,  300000,  300000,  10, 0, walker | driver | tanks,   walker | driver,        inSteps,    700, 100};
inline constexpr Blast tanker        {"tankerExplode",    10, 1200000, 1200000,  40, 0, walker | tanks,            walker,                 inSteps,   2800, 400};
inline constexpr Blast explodingBus  {"tankerExplode",    10,  900000,  900000,  30, 0, nobody,                    nobody,                 inSteps,   2100, 300};
inline constexpr Blast mine          {"explode",           5,  600000,  600000,   3, 1, byMines,                   byMines,                byDistance, 300, 0, 1, 10};
inline constexpr Blast rock          {"explodeRock",       5,  400000,  400000,   3, 1, byMines,                   byMines,                byDistance,  50, 0, 1, 10};
inline constexpr Blast cannonBall    {"explode",          10,  300000,  300000,  10, 0, walker | tanks | marked | shots, butPolice,              whole,        0};
inline constexpr Blast spinningRocket{"explode",           8,  200000,  400000,  10, 1, byPresents,                byPresents,             byDistance, 100};
inline constexpr Blast timeJump      {"",                  8,  900000,  400000,  14, 1, byPresents,                byPresents,             byDistance, 800};
inline constexpr Blast alienHole     {"tankerExplode",    10,  500000,  500000,  10, 2, byMines & ~parked,         byMines & ~parked,      byDistance, 200};
inline constexpr Blast homingRocket  {"explode",          10,  150000,  400000,  10, 1, byMines,                   walker | tanks | parked, byDistance, 500, 0, 12};
inline constexpr Blast alienRocket   {"explodeAlien",     10,   30000,  100000,  10, 1, byMines & ~parked,         walker | tanks,         byDistance, 500, 0, 12};
inline constexpr Blast turretRocket  {"explode",          10,  150000,  300000,  10, 1, marked | shots,            marked | shots,         byDistance, 500};
inline constexpr Blast jetpack       {"jetPackExplosion", 10,  300000,  300000,   7, 0, walker | tanks,            walker,                 inSteps,    180, 12};
inline constexpr Blast bullBar       {"",                 10, 1500000, 1500000,  15, 0, walker | driver,           walker | driver,        whole,      200};
inline constexpr Blast present       {"clownBoom",         8,  200000,  400000,  10, 1, byPresents | shots | officers, byPresents,         byDistance, 100};
inline constexpr Blast bottle        {"zombieDmg",         8,  100000,  400000,  10, 1, byPresents | butPoliceAndAircraft, byPresents,     byDistance, 200};
inline constexpr Blast zombieBomb    {"zombieDmg",         4,       0,       0,   0, 0, nobody,                    butEvents,              whole,      200};
// clang-format on
}  // namespace blasts

/// Sets it off at a place of the world. Returns the bodies within reach, spared or not, one for each collider that lies
/// beside a RigidBody; a wreck among them may have set off a blast of its own meanwhile.
std::vector<Ref<SceneObject>> explode(Scene& scene, const vec3& centre, const Blast& blast);

}  // namespace game
