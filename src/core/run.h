#pragma once

#include "core/game.h"

namespace game {

/// What the player lost it by.
enum class RunEnd { wrecked, done, arrested, soaked, debugged, givenUp };

/// The run as every room sees it (tag "gameManager"): how it stands, whom the player controls, and what one tells it.
class Run : public Component {
public:
    bool isGameStarted = false;        ///< the run has started; stays set until the scene is loaded anew
    bool isGameOver = false;           ///< the run has ended
    bool Person = true;                ///< what `isInVehicle` tells
    Ref<SceneObject> carPlayer;        ///< the player's vehicle; after leaving it, the one that was left
    Ref<SceneObject> playerCharacter;  ///< the character on foot; active only while the player is
    bool isPirate = false;             ///< the character is a pirate; boats take it over when entered
    bool hasUsedBB = false;            ///< the exploding bus has spent its second chance
    int currentCopLevel = 0;           ///< steps that the score has earned; the stars are `copsManager::currentLevel`
    int allowedDirection = -5;  ///< degrees: the heading that has green at every junction; -5, 85, 175, 265: none

    bool isInVehicle() const { return Person; }  ///< else the player is on foot
    SceneObject* controlled() const;  ///< the vehicle that he sits in, else his character; none before either exists
    bool isFlying() const;            ///< that is an aircraft
    bool isPlayer(const Collider& collider) const;  ///< of his vehicle, even when he has left it, or of him

    virtual void gameOver(RunEnd end) = 0;  ///< only the first call of a run counts
    virtual void addScore(int amount, SceneObject* locationToStowAt = nullptr) = 0;
    virtual void removeHearth(bool forceRemove, bool fromLocal) = 0;
    virtual void enterCar(SceneObject& carToEnter) = 0;
    virtual void exitCar() = 0;
};

}  // namespace game
