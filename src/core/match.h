#pragma once

#include <string_view>

#include "core/game.h"

namespace game {

/// The online match as the streets see it, found by `onlinePart<Match>`: who is wanted, and what the others must hear
/// of.
class Match {
public:
    virtual ~Match() = default;

    virtual bool isCurrentlyWanted() const = 0;  ///< the local player
    virtual bool isPlayerCurrentlyWanted(std::string_view playerID) const = 0;
    virtual bool isSpared() const = 0;  ///< the local player has just become wanted: nothing hurts his vehicle

    virtual void inCar(bool isTrue, int viewID) = 0;              ///< entered or left that vehicle
    virtual void enableMyChar(bool isTrue) = 0;                   ///< on foot, or hidden in a vehicle
    virtual void setMyHealth(int health, int viewID) = 0;         ///< of a vehicle
    virtual void setMyCharHealth(int health) = 0;                 ///< hearts
    virtual void disableInstap(int viewID) = 0;                   ///< nobody may enter that vehicle any more
    virtual void makeMeRagdoll() = 0;                             ///< he falls
    virtual void shootBulletFrom() = 0;                           ///< he shoots
    virtual void shootHeli(int viewID, SceneObject* target) = 0;  ///< a salvo from that helicopter
    virtual void dropWanted(std::string_view playerID, const vec3& position) = 0;  ///< he loses the role there
};

}  // namespace game
