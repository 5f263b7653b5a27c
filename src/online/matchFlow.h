#pragma once

#include <string>
#include <vector>

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

class gameManager;
class networkMainData;

/// The player's own side of an online match, beside the gameManager, which passes on what concerns it: waiting for
/// everybody, the count-down, the clock, the way back after each wreck, and the end.
///
/// All of it goes by the room's time, so that a match ends at the same moment for all, however slow a machine is.
class matchFlow : public Component, public LayoutFields {
public:
    void imReady();   ///< this game's world stands
    void allReady();  ///< the start is announced
    void respawn();   ///< after some seconds, unless the match ends before
    void respawnRoyale(bool atTransform, SceneObject* locationObj);
    void finishMultiplayer();
    void showDisconnectPanel(const std::string& cause);
    void showAssist();

    int startPriority() const override { return -9; }  // right after the gameManager
    void onStart() override;

private:
    gameManager& run() const;
    networkMainData* match() const;
    double now() const;
    void invokedStart();
    void showReadyLine(const std::string& text);
    Routine countdownRoyale();
    void begin(double startsAt);  // s of the room's time
    void play();

    void mpTimer();
    void checkVehicle();
    void showTime(int left);
    void moveTimerMiddle();
    Routine endGameRoutine();
    void closeMap();

    Routine respawnRoutine();
    void showCounter(int left);
    void hideCounter();
    void zoom(float size, float speed, bool isOver);
    void assistFalse() { assistObj.show(false); }

    bool isShared_ = false;  // it began in a room, whose time goes on for who loses it
    double startsAt_ = 0;    // s of the room's time, once it is known
    bool isCountingDown_ = false;
    int length_ = 150, copLevelAfterSeconds_ = 30;  // s
    int passed_ = 0;                                // s of the match that have been dealt with
    int takenFor_ = 0;                              // s for which another game has had the player's vehicle
    double replaced_ = -100;                        // s, as `now`: he got another one for it

    LayoutField hud{this, "hud"}, stars{this, "stars"}, matchScreen{this, "matchScreen"};
    LayoutField getReadyObj{this, "getReadyObj"};
    LayoutField waitingForText{this, "waitingForText"};
    LayoutField transparentLayerPause{this, "transparantLayerPause"};  // the count-down of the pause serves here too
    LayoutField pauseCounter{this, "pauseCounter"};
    LayoutField mpTimerObj{this, "mpTimer"};
    LayoutField mpTimerText{this, "mpTimerText"};
    LayoutField timerIcon{this, "timerIcon"};
    LayoutField gameOverText{this, "gameOverText"};
    LayoutField assistObj{this, "assistObj"};
    LayoutField questNotyAnimator{this, "questNotyAnimator"};
    LayoutField disconnectPanel{this, "disconnectPanel"};
    LayoutField disconnectReason{this, "disconnectReason"};
};

}  // namespace game
