#pragma once

#include <array>

#include "core/game.h"

namespace game {

/// What one can stumble upon: first the games against the clock, then what one only has to do.
enum class Activity { none, outbreak, race, contract, fires, robbery, tank, clown, plane, duel };

/// The activity events as the streets see them (tag "activityEventManager"). One game runs at a time.
class Activities {
public:
    virtual ~Activities() = default;

    bool eventActive = false;                  ///< a game runs
    std::array<Ref<SceneObject>, 6> raceCars;  ///< in the order of the grid; from the traffic

    virtual bool runs(Activity activity) const = 0;
    /// The player has got into that vehicle. False: not now, the next time it may begin.
    virtual bool begin(Activity activity, SceneObject& vehicle) = 0;
    virtual void doDeed(Activity activity) = 0;  ///< what one only has to do is done
    virtual void endWithRun() = 0;               ///< the run is lost, and its points are about to be booked

    // --- what happens in the streets; of no interest unless it belongs to the running game
    virtual void smashZombie() = 0;            ///< one was knocked down
    virtual void failZombies() = 0;            ///< their prey is wrecked
    virtual void addCopDestroyedByTank() = 0;  ///< it was after the player's tank
    virtual void stopRobbers() = 0;            ///< their car is taken, wrecked or in the sea
};

}  // namespace game
