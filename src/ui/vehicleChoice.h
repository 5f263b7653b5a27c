#pragma once

#include <array>
#include <vector>

#include "core/layoutFields.h"

namespace platform {
class LineRenderer;
}

namespace game {

class gameManager;

/// The way out of a vehicle and into another, beside the `gameGUI`: what is within reach of the character on foot, the
/// line that shows it, the keys on the screen for it, and the prompts to get out.
class vehicleChoice : public Component, public LayoutFields {
public:
    // --- scene values
    Ref<platform::LineRenderer> hintLine;    ///< from the character to what he could take
    Ref<platform::LineRenderer> targetLine;  ///< to what he is about to take
    Ref<SceneObject> targetCircle;           ///< around it
    std::array<vec4, 5> lijnInstapColor{};   ///< of the first line, by what the vehicle is worth

    void enteringVehicle();  ///< the player takes the nearest vehicle
    void swapVehicle();      ///< another one instead
    void cancelEnter();      ///< none after all
    void exitVehicle();

    // --- time almost stands still until the player gets out
    void almostWrecked();  ///< of a vehicle that burns
    void showStuntGui();   ///< of one that flies, for a stunt

    void onLateFrame() override;

private:
    gameManager* manager() const;
    bool mayChange() const;
    bool mayExit() const;
    std::vector<SceneObject*> vehiclesInReach() const;
    SceneObject* nextOf(const std::vector<SceneObject*>& choices) const;
    const SceneObject* goal() const;  // the chosen vehicle, while he is on his way
    bool isLost(const SceneObject& vehicle) const;
    void showKeys(bool canEnter);
    void showLines(const SceneObject* next);
    void showSign();
    void invokedStunt();
    void prompt(bool isStunt);
    void endPrompt();

    Ref<SceneObject> currentClosest_, previousClosest_;  // the chosen vehicle, and the one before
    bool isPrompting_ = false, doStunt_ = false;
    double getsIn_ = 0;  // s of game time: when he was last on foot

    LayoutField exitCarBtn{this, "exitCarBtn"};
    LayoutField enterVehicleBtn{this, "enterVehicleBtn"};
    LayoutField swapVehicleBtn{this, "swapVehicleBtn"};
    LayoutField cancelBtn{this, "cancelBtn"};
    LayoutField vehicleSign{this, "vehicleSign"};  // over what he is getting into
    LayoutField enteringText{this, "enteringText"};
    LayoutField almostWreckedPanel{this, "almostWreckedPanel"};
    LayoutField getOutAnimator{this, "getOutAnimator"};
    LayoutField wreckedImage{this, "wreckedImage"};
    LayoutField stuntImage{this, "stuntImage"};
};

}  // namespace game
