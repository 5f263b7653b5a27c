#pragma once

#include "platform/widgets/slider.h"
#include "services/inputRouter.h"

namespace game {

/// Keyboard and gamepad on the screens of age and consent: keeps something selected there and lets a held press run the
/// age slider, faster and faster.
class inputControllerPolicy : public inputRouter {
public:
    Ref<SceneObject> confirmAgeButton;
    Ref<SceneObject> acceptButton;        ///< the consent check box
    Ref<SceneObject> okButton;            ///< the way on, which shows once the box is ticked
    Ref<platform::Slider> sliderObj;      ///< the player's age in years
    Ref<SceneObject> sliderSelectObject;  ///< what is selected to move the slider
    Ref<SceneObject> controllerOk;        ///< confirms the hint about controllers

    float leftTimer = 0, rightTimer = 0;   ///< s until the next step of a held press
    bool leftOn = false, rightOn = false;  ///< a press is held
    bool leftByJoystick = false, rightByJoystick = false;
    vec2 move{0};  ///< left stick, each axis -1..1

    void moveLeft(bool on);
    void moveRight(bool on);
    void sliderLeft() { step(-1); }
    void sliderRight() { step(1); }
    void repeatLeft();
    void repeatRight();

    void onCreate() override;
    void onFrame() override;
    void onLateFrame() override;

private:
    using Operation = void (inputControllerPolicy::*)();

    void anyKey();  // switches to controller mode
    void keepSelection();
    void step(int years);
    void begin(int years, float& timer, Operation repeat);
    void repeat(bool held, int years, float& timer, Operation again);
};

}  // namespace game
