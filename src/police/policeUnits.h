#pragma once

#include <array>
#include <string_view>
#include <vector>

/// The police in rows: what comes at how many stars, and how strong it is. The content writes both tables, and all who
/// pool, ask for, place or build units read them from `engine().tables`.
namespace game {

inline constexpr int mostStars = 10;

/// How many should be out at 1, 2 .. 10 stars, a digit each.
struct Demand {
    std::string_view byStars = "0000000000";

    constexpr int at(int stars) const { return stars < 1 || stars > mostStars ? 0 : byStars[stars - 1] - '0'; }
    constexpr int most() const {
        int most = 0;
        for (int stars = 1; stars <= mostStars; ++stars) most = at(stars) > most ? at(stars) : most;
        return most;
    }
    constexpr int last() const {  ///< the most stars at which it is wanted
        int last = mostStars;
        while (last > 0 && at(last) == 0) --last;
        return last;
    }
};

/// One of the kinds of units that hunt the player in something.
struct PoliceUnit {
    /// How it hunts: each way is a component of its own.
    enum Kind { car, boat, helicopter, bomber, saucer, roadBlock };

    std::string_view type;     ///< "policeCar"; its template is "police/policeCar"
    std::string_view copType;  ///< the force of its crew: a row of the officers
    Kind kind = car;
    Demand wanted;
    bool isLeftToPlayers = false;  ///< online: doesn't come while the player himself is one of the police
    int spare = 0;            ///< in the pool beyond the largest demand, for those wrecked, taken or on their way off
    int characterAmount = 0;  ///< officers that get out, or come down a rope
    int copHealth = 1000;
    int score = 0;       ///< points for wrecking it
    int mass = 2000;     ///< kg
    float placeAt = 1;   ///< height at which it appears, in units
    int shotDamage = 0;  ///< of each bullet, shell or rocket that it fires

    /// Of what runs on wheels or tracks.
    struct Driving {
        float copMotorForce = 0;
        float maxSpeed = 0;  ///< units/s
        float tireFriction = 0;
        float copHandlingBias = 0, maxHandlingBias = 0;
        float arrestPower = 0;  ///< its force beside its target; 0: the same as always
    } driving{};
    float drag = 0.6f;  ///< of a helicopter: the more, the farther behind whoever drives on

    int amount() const { return wanted.most() + spare; }  ///< size of the pool
    /// Units of the level before are sent away, but boats and road blocks wait until the player has left them behind.
    bool isOutdated(int stars) const { return kind != boat && kind != roadBlock && stars > wanted.last(); }
};

struct PoliceUnits : std::vector<PoliceUnit> {
    const PoliceUnit* find(std::string_view type) const {
        for (const PoliceUnit& unit : *this)
            if (unit.type == type) return &unit;
        return nullptr;
    }
};

/// One of the kinds of officers on foot.
struct Officer {
    std::string_view type;  ///< "police"; its templates are all in the folder "officers/police"
    int amount = 0;         ///< how many may get out of their vehicles
    Demand wanted{};        ///< of those who come by themselves, against aircraft
    /// Stars at which one more, kept beside the pool, goes after a player on foot; 0: never.
    int extraFrom = 0, extraUntil = 0;
    bool shootPistol = false;  ///< stops to fire; the others fire while they run
    float fireRate = 1;        ///< s between two shots
    int damage = 100;          ///< of each shot
};

struct Officers : std::vector<Officer> {
    const Officer* find(std::string_view type) const {
        for (const Officer& officer : *this)
            if (officer.type == type) return &officer;
        return nullptr;
    }
};

}  // namespace game
