#pragma once

#include "core/game.h"

namespace game {

enum class RunEnd;

/// What the streets and the run tell the screen (tag "mainGui").
class RunScreen {
public:
    virtual ~RunScreen() = default;

    bool classicMode = false;  ///< classic runs: no power-ups, no getting out
    int usedRarity = 0;        ///< of the vehicle that the run began with
    int usedNumber = 0;        ///< its number among those of its rarity

    virtual void checkPhase() = 0;  ///< brings what shows in line with how the run stands
    virtual void playGame() = 0;    ///< the run has started
    virtual void gameOver(RunEnd end) = 0;
    virtual void addScore(int amount, SceneObject* locationToShowAt) = 0;     ///< at once, with a pop-up at the place
    virtual void addScoreBig(int amount, SceneObject* locationToShowAt) = 0;  ///< counted up over some seconds
    virtual int finishCounting() = 0;  ///< shows at once what is still to be counted up; returns all points
    virtual void addMoney(int amount, bool counting) = 0;
    virtual void almostWrecked() = 0;  ///< slows time and asks the player to get out
    virtual void showStuntGui() = 0;   ///< the same before a stunt
    virtual void exitVehicle() = 0;    ///< does what its key does
};

}  // namespace game
