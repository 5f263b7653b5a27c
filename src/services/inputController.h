#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "services/GlobalControls.h"

namespace game {

class gameGUI;
class gameManager;
class inputReminder;
class questManager;

/// Turns keyboard and gamepad into play (tag "controllerManager"): drives whatever the player sits in or walks as,
/// presses the buttons on the screen, and keeps one of them selected. Touches go to the vehicles and the character
/// themselves, which ask here whether a controller is in use.
class inputController : public Component {
public:
    bool isTransitionScene = false;  ///< scene value: only passes the input mode on
    bool connected = false;          ///< there is a keyboard or a gamepad
    bool hasUsedController = false;  ///< controller mode; false: touch mode

    // --- what the player holds at this moment
    vec2 move{0};     ///< left stick, each axis -1..1
    vec2 rightJS{0};  ///< right stick, each axis -1..1
    bool gasOn = false;
    bool brakeOn = false;
    bool leftOn = false, rightOn = false, topOn = false, bottomOn = false;
    bool usingArrows = false;  ///< on foot: this frame's way came from keys, not from the stick

    // --- what the player drives; at most one is set
    bool inVehicle = true;
    bool isMain = true, isCop = false, isTraffic = false, isYacht = false, isHeli = false, isPlane = false;
    bool isEventVehicle = false, isIndustrial = false;

    // --- neighbours
    Ref<SceneObject> mainCam;  ///< its follow camera knows what the player controls
    Ref<gameGUI> gameGui;
    Ref<game::gameManager> gameManager;
    Ref<game::questManager> questManager;
    Ref<game::inputReminder> inputReminder;

    // --- buttons on the screen
    Ref<SceneObject> exitBtn, swapBtn, cancelBtn, enterBtn;  ///< out of a vehicle, another one, stay out, into one
    Ref<SceneObject> btnSlotMachine, btnGarage, btnReturn;   ///< main screen: prize machine, collection, back
    Ref<SceneObject> btnVideo, btnRestart;                   ///< end of a run
    Ref<SceneObject> btnWinChar, btnDailyCompProgress, btnDailyCompDone;  ///< end of a run; at most one shows
    Ref<SceneObject> pauseBtn, shootBtn;
    Ref<SceneObject> boostCopBtn, spawnCopBtn;       ///< only in online matches
    Ref<SceneObject> playBtn;                        ///< main screen: only in controller mode
    std::vector<Ref<SceneObject>> enterExitButtons;  ///< the vehicle buttons; their colour shows the input mode
    vec4 disabledColor{0.6f, 0.6f, 0.6f, 0.6f};      ///< of these in controller mode
    vec4 enabledColor1{1, 1, 1, 1};                  ///< of the first two in touch mode
    vec4 enabledColor2{1, 1, 1, 1};                  ///< of the others in touch mode

    /// The kind of the vehicle that the player has entered: its tag, or "traffic".
    void setVehicle(std::string_view vehicleType);
    void setVehicleFalse();
    void inputAfterRespawn();

    void gas(bool on) { gasOn = on; }
    void brake(bool on) { brakeOn = on; }
    void left(bool on) { leftOn = on; }
    void right(bool on) { rightOn = on; }
    void top(bool on) { topOn = on; }
    void bottom(bool on) { bottomOn = on; }
    static vec2 Rotate(vec2 v, float degrees);

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    void onLateFrame() override;

private:
    Routine pollDevices();
    void subscribe();
    void useController();
    void useTouch();
    void doorPress();
    void cancelPress();
    void shootPress();
    void pausePress();
    void colourVehicleButtons(bool controllerMode);
    void selectOnGameOver();
    void wireMainMenu();
    void pedals(SceneObject& vehicle);
    void walk(SceneObject& character);
    void steer(SceneObject& vehicle);

    std::optional<GlobalControls> controls;
};

}  // namespace game
