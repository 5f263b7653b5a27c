#pragma once

#include <string_view>
#include <vector>

#include "core/game.h"
#include "core/layoutFields.h"
#include "services/inputRouter.h"

namespace game {

class characterInput;
class gameGUI;
class gameManager;
class vehicleController;

/// Turns keyboard and gamepad into play (tag "controllerManager"): drives whatever the player sits in or walks as,
/// presses the buttons on the screen, and keeps one of them selected. Touches go to the vehicles and the character
/// themselves, which ask here whether a controller is in use.
class inputController : public inputRouter, public LayoutFields {
public:
    // --- what the player holds at this moment
    vec2 move{0};  ///< left stick, each axis -1..1
    bool gasOn = false;
    bool brakeOn = false;
    bool leftOn = false, rightOn = false, topOn = false, bottomOn = false;
    bool usingArrows = false;  ///< on foot: this frame's way came from keys, not from the stick

    // --- neighbours, found by tag where the scene does not set them
    Ref<gameGUI> gameGui;
    Ref<game::gameManager> gameManager;

    // --- buttons on the screen, under the names that the interface gives them
    LayoutField exitBtn{this, "exitCarBtn"};
    LayoutField swapBtn{this, "swapVehicleBtn"};
    LayoutField cancelBtn{this, "cancelBtn"};  ///< stay out of the vehicle after all
    LayoutField enterBtn{this, "enterVehicleBtn"};
    LayoutField btnSlotMachine{this, "winFromMainBtn"};
    LayoutField btnGarage{this, "characterSelectBtn"};
    LayoutField btnReturn{this, "returnBtn"};
    LayoutField cancelExitBtn{this, "cancelExitBtn"};  ///< pause: play on after all
    LayoutField promoBack{this, "promoBack"};          ///< start: no, thanks
    LayoutField btnVideo{this, "btnVideoAd"};          ///< end of a run: coins for a video
    LayoutField btnRestart{this, "restartBtn"};        ///< end of a run
    LayoutField bestText{this, "bestText"};            ///< end of a run: the last part of its result
    LayoutField btnWinChar{this, "btnWinCharacter"};   ///< end of a run, as the next two: at most one shows
    LayoutField btnDailyCompProgress{this, "barDailyCompProgress"};
    LayoutField btnDailyCompDone{this, "barDailyCompDone"};
    LayoutField pauseBtn{this, "clearPauseBtn"};
    LayoutField shootBtn{this, "heliShootObj"};
    LayoutField boostCopBtn{this, "boostCopBtn"};    ///< online
    LayoutField spawnCopBtn{this, "spawnCopBtn"};    ///< online
    LayoutField playBtn{this, "btnPlayNew"};         ///< main screen: only in controller mode
    std::vector<Ref<SceneObject>> enterExitButtons;  ///< the vehicle buttons; their colour shows the input mode
    vec4 disabledColor{0.6f, 0.6f, 0.6f, 0.6f};      ///< of these in controller mode
    vec4 enabledColor1{1, 1, 1, 1};                  ///< of the first two in touch mode
    vec4 enabledColor2{1, 1, 1, 1};                  ///< of the others in touch mode

    void gas(bool on) { gasOn = on; }
    void brake(bool on) { brakeOn = on; }
    void left(bool on) { leftOn = on; }
    void right(bool on) { rightOn = on; }
    void top(bool on) { topOn = on; }
    void bottom(bool on) { bottomOn = on; }
    static vec2 Rotate(vec2 v, float degrees);

    void onCreate() override;
    void onFrame() override;
    void onLateFrame() override;

private:
    void subscribe();
    void anyKey();  // switches to controller mode
    void showForKeys();
    void useTouch();
    void doorPress();
    void cancelPress();
    void shootPress();
    void pausePress();
    void dimVehicleButtons();
    void linkAfterRun();
    void selectWayIn();
    bool stillDrives() const;
    void wireMainMenu();
    void walk(characterInput& character);
    void drive(vehicleController& vehicle);

    bool isNewAtKeys_ = false;    // the screens don't show it yet
    double usedGasAt_ = -1;       // s of real time: pressed or let go
    double seesScoreUntil_ = -1;  // s of real time
};

}  // namespace game
