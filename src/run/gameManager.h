#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

class ActivityEventManager;
class Grid;
class arrowManager;
class bullBar;
class cameraScript;
class carWeaponManager;
class characterAddOnManager;
class copsManager;
class gameGUI;
class inputRouter;
class lightManagerNew;
class mapCameraFollow;
class mapObjectManager;
class mijnenManager;
class moneyManager;
class peasantManager;
class pickupManager;
class pijlScript;
class playerHearts;
class soundManager;
class thunderCloud;
class trafficManager;
class trashManager;

/// The spine of a gameplay scene (tag "gameManager"): the state of the run that nearly everything reads, whom the
/// player controls, the run's start, score, wanted steps by score and end, the change of vehicles, and the local side
/// of an online match. Beside it stand the `runWatch` and the `playerHearts`.
class gameManager : public Component, public LayoutFields {
public:
    // --- state of the run, read everywhere
    bool isGameStarted = false;        ///< the run has started; stays set until the scene is loaded anew
    bool isGameOver = false;           ///< the run has ended
    bool canStart = true;              ///< false while a button of the menu is held, so that its tap starts no run
    bool isWaiting = true;             ///< the main screen waits for the tap that starts a run
    bool sceneLoaded = false;          ///< the fade over the fresh scene has cleared
    bool Person = true;                ///< the player sits in a vehicle; false on foot
    Ref<SceneObject> carPlayer;        ///< the player's vehicle; after leaving it, the one that was left
    Ref<SceneObject> playerCharacter;  ///< the character on foot; active only while the player is
    int score = 0;                     ///< points of this run
    int bestScore = 0;                 ///< points of the best run
    int currentCopLevel = 0;           ///< wanted level as counted from the score
    std::vector<int> currentCopScore;  ///< scene value: points to exceed to go from level k to k + 1; entry 0 is unused
    bool alienActive = false;          ///< the counted wanted level has reached 10
    int allowedDirection = -5;  ///< degrees: the heading that has green at every junction; -5, 85, 175, 265: none
    bool tutCompleted = false;  ///< the lesson in touching the screen is done
    bool mpFinished = false;    ///< the online match has ended
    bool inRestrictedZoneRoyale = false;  ///< online: the wanted player flies where the wanted may not stay
    bool hasUsedBB = false;               ///< the exploding bus has spent its second chance
    bool electrified = false;             ///< the lightning has struck in this run
    bool isPirate = false;                ///< the character is a pirate; boats take it over when entered
    float voiceTimer = 0;                 ///< s of game time of the last police voice; all units share it
    float volumeTarget = 0.2f;            ///< 0..1, where the fade-in of the sound ends
    float inCarVolume = 0.3f;             ///< 0..1, volume in a vehicle
    bool invinsible = false;              ///< test setting: the run cannot end
    bool isTestingTut = false;            ///< test setting: show the lesson again

    // --- neighbours; others take them from here
    Ref<cameraScript> cameraPlayer;
    Ref<Grid> levelGenerator;
    Ref<game::soundManager> soundManager;
    Ref<game::moneyManager> moneyManager;
    Ref<game::mijnenManager> mijnenManager;
    Ref<game::trashManager> trashManager;
    Ref<game::pickupManager> pickupManager;
    Ref<game::carWeaponManager> carWeaponManager;
    Ref<game::characterAddOnManager> characterAddOnManager;
    Ref<ActivityEventManager> activityEventManager;
    Ref<inputRouter> inputController;
    Ref<gameGUI> mainGui;
    Ref<game::trafficManager> trafficManager;
    Ref<game::peasantManager> peasantManager;
    Ref<game::mapObjectManager> mapObjectManager;
    Ref<game::mapCameraFollow> mapCameraFollow;
    Ref<copsManager> copManager;
    Ref<pijlScript> arrow;
    Ref<arrowManager> wantedArrowManager;  ///< online: the arrows towards the wanted players
    Ref<game::bullBar> bullBar;
    Ref<lightManagerNew> lightManager;
    Ref<game::thunderCloud> thunderCloud;

    // --- screen objects that others use
    LayoutField swimBalkje{this, "swimBalkje"};            ///< the breath bar
    LayoutField disconnectPanel{this, "disconnectPanel"};  ///< online: the connection is lost

    // --- whom the player controls
    SceneObject* controlled() const;  ///< the vehicle that he sits in, else his character; none before either exists
    bool isFlying() const;            ///< that is an aircraft
    bool isPlayer(const Collider& collider) const;  ///< a part of it; not the zone in which one gets into it

    // --- start, score and coins
    void startGame();     ///< starts the run, if the main screen waits and nothing holds it back
    void onTouchBegin();  ///< a finger came down before the run
    void onTouchEnded() {}
    void leftTouch();    ///< a touch in the left half of the screen, for the lesson
    void rightToucht();  ///< in the right half
    void touchBoth();    ///< in both
    void completeTut();
    void gameReady();  ///< the player's vehicle is set up: uncovers the scene
    /// Adds points to the run and shows them at a place. 100 and more are counted up as a big bonus, but for
    /// `tankPoints`: the title of the tank has the screen then, so they come at once.
    void addScore(int amount, SceneObject* locationToStowAt = nullptr);
    static constexpr int tankPoints = 600;  ///< for taking a tank
    void checkCopLevel();
    void addMoney(int amount, bool counting);  ///< coins; `counting` shows them one by one

    // --- hearts on foot, kept by `playerHearts`
    void removeHearth(bool forceRemove, bool fromLocal);
    void addHearth();
    void setHealthLevel(int level);
    void resetCharHealth();
    void bigExplosionVibrate();  ///< half a second of rumble

    // --- end
    void gameOver(std::string reason);  ///< only the first call of a run counts
    void disableCops();                 ///< no officer on foot shoots any more

    // --- entering and leaving vehicles
    void enterCar(SceneObject& carToEnter);
    void exitCar();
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
    Routine rumble();
    playerHearts& hearts() const;

    Ref<SceneObject> seenByRays;  // the collider of the player's vehicle, while rays pass through it
    int layerBefore = 0;          // its own layer
    Ref<SceneObject> standIn;     // what rays meet in its place

    LayoutField mainCanvas{this, "mainCanvas"};  // covers the fresh scene
    LayoutField tutMain{this, "tutMain"};        // the lesson in touching the screen, and its three steps
    LayoutField leftTut{this, "leftTut"};
    LayoutField rightTut{this, "rightTut"};
    LayoutField bothTut{this, "bothTut"};
};

}  // namespace game
