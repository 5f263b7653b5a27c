#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "core/layoutFields.h"
#include "core/runScreen.h"
#include "core/translated.h"
#include "ui/gamePhase.h"

namespace game {

class gameManager;
class inputRouter;
class pointGui;
class soundManager;

/// The interface of a gameplay scene (tag "mainGui"): the main screen and its sub-screens, what shows during a run, and
/// the end of a run. Its sources are split by topic. Beside it stand the `worldMapScreen` of the pause, the
/// `vehicleChoice` and the `dailyCompetition`; it passes on what concerns them.
class gameGUI : public Component, public RunScreen, public LayoutFields, public Translated {
public:
    // --- state
    Phase::Screen gamePhase = Phase::waiting;   ///< which screen shows
    Phase::Screen previousPhase = Phase::none;  ///< where "back" leads
    bool disableMP = false;                     ///< the online mode is switched off
    bool limitMapGeneration = false;            ///< the map of the pause never becomes a globe
    int scoreAmount = 0;                        ///< points on the counter
    bool gameIsOver = false;                    ///< the run has ended
    bool pause = false;                         ///< the map of the pause is open
    bool animating = false;                     ///< it is opening or closing
    bool exiting = false;                       ///< it asks whether to give up
    bool justClaimedDR = false;                 ///< the reward of the daily competition was taken in this scene
    bool zombieActive = false;                  ///< the zombies are out

    // --- the player's things on the screen
    LayoutField heliShootObj{this, "heliShootObj"};        ///< the shoot button with its gauge
    LayoutField heliShootButton{this, "heliShootButton"};  ///< the button itself
    LayoutField shootSlider{this, "shootSlider"};          ///< its gauge
    LayoutField itemObjectsGUI{this, "itemObjectsGUI"};    ///< the slots of the power-ups
    LayoutField pauseReturn{this, "pauseReturn"};          ///< closes the map of the pause
    LayoutField clearPauseBtn{this, "clearPauseBtn"};      ///< opens it
    LayoutField brButton{this, "brButton"};                ///< opens the online mode

    // --- texts, translated with the game
    std::string cashToGo = "cash to go";
    std::string winAPrize = "win a prize";
    std::string cashEarned = "cash earned";
    std::string best = "best";
    std::string newHighString = "new high";
    std::string claimRewardString = "claim reward";
    std::string timeLeftString = "time left";
    std::string meString = "me";
    void translateStrings() override;

    // --- screens
    void checkPhase() override;
    void playGame() override;
    void goBack();
    void settings();
    void quests();
    void dailyComp();
    void selectCharacter();       ///< to the collection
    void winNewCharacter();       ///< to the prize machine
    void toggleExit();            ///< opens or closes the question whether to give up
    void togglePause();           ///< opens or closes the map of the pause
    bool usesController() const;  ///< keys or a gamepad, not fingers
    void playBtnPopSound();
    void resetButtonPosition();  ///< no button of the main screen is wide
    void checkNewItemsAmount();  ///< counts what is new in the collection

    // --- settings
    void toggleMute();
    void toggleNoMusic();
    void toggleTopDown();
    void toggleAngleView();
    void toggleBattery();
    void toggleClassic();
    void deletePrefs();  ///< for trials: all progress is gone, and the next scene begins like a first start
    void showCredits();
    void showLanguage();
    void withdrawConsent();

    // --- end of a run
    void gameOver(RunEnd end) override;
    void gameOverViaGameManager();  ///< the button that gives up
    void restartLevel();

    // --- score and coins
    void addScore(int amount, SceneObject* locationToShowAt) override;
    void addScoreBig(int amount, SceneObject* locationToShowAt) override;
    void addScoreCounting(int amount);  ///< counted up, without a pop-up
    void doubleScore();
    void addExtraScore(int amountToAdd);  ///< the result of an activity event
    void showItems();                     ///< the power-ups, after something else had their place
    int finishCounting() override;
    void addMoney(int amount, bool counting) override;

    // --- vehicles around the character on foot
    void enteringVehicle();
    void swapVehicle();
    void cancelEnter();
    void exitVehicle() override;

    // --- prompts and buttons of a run
    void useShootButton();
    void spawnInCopCar();
    void boostCopCar();
    void almostWrecked() override;
    void showStuntGui() override;

    // --- online mode
    void openBR();
    void checkIfMPEnabled();
    void setRankImg(int mpRank);
    void startMPRoutine();  ///< fades the main screen out when a match begins

    Ref<game::gameManager> gameManager;
    Ref<game::soundManager> soundManager;
    Ref<inputRouter> inputController;
    Ref<pointGui> scoreManagerGui;  ///< scene value: the pop-ups

    gameGUI();
    int startPriority() const override { return -5; }  // after the run controller, before those who read the settings
    void onStart() override;
    void onFrame() override;

private:
    // gameGUI.cpp
    void initGame();
    void promote();
    void openScreen(Phase::Screen phase);
    void back();
    bool isAtStart() const;

    // gameGUI_settings.cpp
    void loadSettings();
    void showToggle(const LayoutField& button, bool on);
    void toggle(bool& setting, std::string_view key, const LayoutField& button);
    void applyView();
    void scrollCredits();
    void openSocial1();
    void openSocial2();
    void openSocial3();
    void openSocial4();
    void openPrivacy();
    void openTerms();
    void openPromoAd();

    // gameGUI_gameOver.cpp
    Routine stopGame(std::string reason);
    Routine RestartLevel();
    void storeScores();
    void showBestScore();
    void showPrizeBar(int coins);
    void followPurse(int coins);
    void showThirdBar();

    // gameGUI_score.cpp
    Routine addBigRoutine(int amount);
    Routine countScore(int amount);
    Routine doubleScoreRoutine();
    Routine countExtraScore(int amountToAdd);
    void countStep(int amount, int& left);
    void showScore();

    double wasElsewhereAt_ = 0;  // s of real time: when the player last saw anything but the main screen
    int uncounted_ = 0;          // points of bonuses that are still to be counted up
    bool mute_ = false, noMusic_ = false, topDown_ = false, angleView_ = false, battery_ = false;

    // Main screen and its sub-screens
    LayoutField cover{this, "mainCanvas"};       // hides a scene while it loads
    LayoutField gameName1{this, "gameName1"};    // the two words of the title
    LayoutField gameName2{this, "gameName2"};    //
    LayoutField LenR{this, "LenR"};              // "tap to play"
    LayoutField btnPlayNew{this, "btnPlayNew"};  // the same for controllers
    LayoutField characterSelectBtn{this, "characterSelectBtn"};
    LayoutField settingsBtn{this, "settingsBtn"};
    LayoutField btnQuests{this, "btnQuests"};
    LayoutField winFromMainBtn{this, "winFromMainBtn"};
    LayoutField hardcoreModeText{this, "hardcoreModeText"};  // tells of classic mode
    LayoutField transparantLayer{this, "transparantLayer"};  // dims the world behind a sub-screen
    LayoutField returnBtn{this, "returnBtn"};
    LayoutField questScrollObject{this, "questScrollObject"};
    LayoutField leaderboardListObject{this, "leaderboardListObject"};
    LayoutField promoAd{this, "promoAd"};

    // Settings
    LayoutField muteBtn{this, "muteBtn"};
    LayoutField noMusicBtn{this, "noMusicBtn"};
    LayoutField batteryBtn{this, "batteryBtn"};
    LayoutField topDownBtn{this, "topDownBtn"};
    LayoutField angleBtn{this, "angleBtn"};
    LayoutField classicBtn{this, "classicBtn"};
    LayoutField newClassic{this, "newClassic"};  // its mark
    LayoutField creditsBtn{this, "creditsBtn"};
    LayoutField languageBtn{this, "languageBtn"};
    LayoutField privacyBtn{this, "privacyBtn"};
    LayoutField termsBtn{this, "termsBtn"};
    LayoutField withdrawCBtn{this, "withdrawCBtn"};
    LayoutField settingsTexts{this, "settingsTexts"};
    LayoutField creditsObject{this, "creditsObject"};
    LayoutField creditsContent{this, "creditsContent"};
    LayoutField languagePanel{this, "languagePanel"};
    LayoutField btnEnglish{this, "btnEnglish"};

    // A run and its end
    LayoutField score{this, "score"};
    LayoutField money{this, "money"};
    LayoutField map{this, "map"};                    // the streets around
    LayoutField bonusScore{this, "bonusScore"};      // a big bonus while it is counted
    LayoutField stars{this, "stars"};                // the wanted level
    LayoutField gameOverText{this, "gameOverText"};  // why the run ended
    LayoutField gameOverPanel{this, "gameOverPanel"};
    LayoutField bars{this, "bars"};  // what the run brought
    LayoutField bar3{this, "bar3"};  // progress towards a prize
    LayoutField btnWinCharacter{this, "btnWinCharacter"};
    LayoutField restartBtn{this, "restartBtn"};
    LayoutField bestText{this, "bestText"};
};

}  // namespace game
