#pragma once

#include <string>
#include <vector>

#include "core/layoutFields.h"
#include "core/run.h"

namespace game {

class RunScreen;
class playerHearts;

/// The spine of a gameplay scene: the run's start, score, wanted steps by score and end, the change of vehicles, and
/// what a match asks of the player's run. What other rooms ask and tell of it is the `Run`. Beside it stand the
/// `runWatch` and the `playerHearts`.
class gameManager : public Run, public LayoutFields {
public:
    // --- state of the run, beside what everybody reads
    bool canStart = true;              ///< false while a button of the menu is held, so that its tap starts no run
    bool isWaiting = true;             ///< the main screen waits for the tap that starts a run
    bool sceneLoaded = false;          ///< the fade over the fresh scene has cleared
    int score = 0;                     ///< points of this run
    int bestScore = 0;                 ///< points of the best run
    std::vector<int> currentCopScore;  ///< scene value: points to exceed to go from level k to k + 1; entry 0 is unused
    bool alienActive = false;          ///< the counted wanted level has reached 10
    bool tutCompleted = false;         ///< the lesson in touching the screen is done
    bool mpFinished = false;           ///< the online match has ended
    bool inRestrictedZoneRoyale = false;  ///< online: the wanted player flies where the wanted may not stay
    bool electrified = false;             ///< the lightning has struck in this run
    float volumeTarget = 0.2f;            ///< 0..1, where the fade-in of the sound ends
    float inCarVolume = 0.3f;             ///< 0..1, volume in a vehicle
    bool invinsible = false;              ///< test setting: the run cannot end
    bool isTestingTut = false;            ///< test setting: show the lesson again

    // --- screen objects that others use
    LayoutField swimBalkje{this, "swimBalkje"};  ///< the breath bar

    // --- start, score and coins
    void startGame();     ///< starts the run, if the main screen waits and nothing holds it back
    void onTouchBegin();  ///< a finger came down before the run
    void leftTouch();     ///< a touch in the left half of the screen, for the lesson
    void rightToucht();   ///< in the right half
    void touchBoth();     ///< in both
    void completeTut();
    void gameReady();  ///< the player's vehicle is set up: uncovers the scene
    /// Adds points to the run and shows them at a place. 100 and more are counted up as a big bonus, but for
    /// `tankPoints`: the title of the tank has the screen then, so they come at once.
    void addScore(int amount, SceneObject* locationToStowAt = nullptr) override;
    static constexpr int tankPoints = 600;  ///< for taking a tank
    void checkCopLevel();
    void addMoney(int amount, bool counting);  ///< coins; `counting` shows them one by one

    // --- hearts on foot, kept by `playerHearts`
    void removeHearth(bool forceRemove, bool fromLocal) override;
    void addHearth();
    void setHealthLevel(int level);
    void resetCharHealth();

    // --- end
    void gameOver(RunEnd end) override;
    void disableCops();  ///< no officer on foot shoots any more

    // --- entering and leaving vehicles
    void enterCar(SceneObject& carToEnter) override;
    void exitCar() override;
    void cancelEnter();
    void setupColliders(SceneObject& vehicle);  ///< hides it from rays, but for a stand-in
    void addOnWeapon(SceneObject& vehicle);
    void addEnginePower(SceneObject& vehicle, float enginePower);  ///< factor of the drive force
    void resetEnginePower(SceneObject& vehicle);
    void addBullBar(SceneObject& vehicle, float bullBarPower);

    // --- online match
    void imReady();  ///< this player's world is built
    void allReady();
    void respawnRoyale(bool atTransform, SceneObject* locationObj);
    void showDisconnectPanel(std::string cause);
    void showAssist();
    void setupRoyaleItem(SceneObject& royaleMain);       ///< this vehicle becomes the player's
    void setupRoyaleCharacter(SceneObject& royaleChar);  ///< this character becomes the player's
    void arrestedMP();

    gameManager();
    int startPriority() const override { return -10; }  // before those who read the run's state in their own start
    void onStart() override;

private:
    // gameManager.cpp
    void showTutorial();
    void nextDirection();
    void pauseLights();
    void addScorePerSecond();
    Routine increaseVolume();

    // gameManager_vehicles.cpp
    void setVolume(float volume);
    void playSongOf(SceneObject& vehicle);
    void letGo(SceneObject& vehicle);
    void stepOut(SceneObject& vehicle);
    void addPowerUps(SceneObject& vehicle);
    void removePowerUps(SceneObject& vehicle);
    void tellMatch(bool isIn, SceneObject& vehicle);

    bool blowUpBus();
    void fallForGood();
    playerHearts& hearts() const;
    RunScreen* screen() const;

    Ref<SceneObject> seenByRays_;  // the collider of the player's vehicle, while rays pass through it
    int layerBefore_ = 0;          // its own layer
    Ref<SceneObject> standIn_;     // what rays meet in its place

    LayoutField mainCanvas{this, "mainCanvas"};  // covers the fresh scene
    LayoutField tutMain{this, "tutMain"};        // the lesson in touching the screen, and its three steps
    LayoutField leftTut{this, "leftTut"};
    LayoutField rightTut{this, "rightTut"};
    LayoutField bothTut{this, "bothTut"};
};

}  // namespace game
