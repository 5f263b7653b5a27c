#pragma once

#include <array>

#include "collection/prizes/prizeDraw.h"
#include "core/layoutFields.h"

namespace platform {
class Camera;
}  // namespace platform

namespace game {

class inputControllerWin;
class presentBox;
class prizeBox;
class slotWheel;

/// The prize machine (scene "winVehicle"): a lever, two wheels, and three boxes in which the prizes come. They are the
/// player's before the lever is up again; all that follows only shows them.
class slotManager : public Component, public LayoutFields {
public:
    PrizeDraw draw;  ///< scene value: the chances

    // --- scene values
    /// The ways of one box: card, vehicle, character. A single prize takes the middle one.
    struct Slot {
        Ref<presentBox> present;
        Ref<prizeBox> flight;   ///< of the present
        vec3 moveLocFirst{0};   ///< where it stops when it has come out
        vec3 moveLocSecond{0};  ///< where it shows what is in it
    };
    std::array<Slot, 3> slots;
    Ref<slotWheel> raritySpinner, categorySpinner;
    Ref<SceneObject> buttonObj;           ///< the lever's knob
    Ref<SceneObject> machine;             ///< makes room for the prizes
    Ref<platform::Camera> mainCamera;     ///< films the machine, and blurs it behind the prizes
    Ref<platform::Camera> presentCamera;  ///< films what has come out of it
    std::array<vec4, 4> ColorSet{};       ///< of the background, by rarity
    Ref<inputControllerWin> alternativeInputManager;

    void spin();                 ///< for coins; nothing while the machine is busy
    void showVideoBeforeSpin();  ///< for a video

    slotManager();
    void onStart() override;
    void onFrame() override;

private:
    void start(bool paidByVideo);
    void clearReveal();
    Routine pullLever();
    void moveMachine(float part);
    void showPrizesOnly(bool on);
    void reveal();
    Routine openPresent();
    Routine open(size_t slot);
    void showPrize(size_t slot, const Prize& prize);
    void endReveal();
    void checkSpinBtn();
    void checkNewItemsAmount();
    std::vector<size_t> usedSlots() const;
    const PrizeDraw::Won& wonIn(size_t slot) const;

    PrizeDraw::Turn turn_;  // the present one
    vec4 colour_{0};        // that the background takes on
    bool isBusy_ = false;   // from the lever to the last prize
    vec3 machinePlace_{0};  // where it stands
    int opening_ = 0;       // boxes that haven't shown all yet

    LayoutField spinButton{this, "spinButton"};
    LayoutField spinButton2{this, "spinButton2"};  // over the lever
    LayoutField spinAdButton{this, "spinAdButton"};
    LayoutField adRestMoney{this, "adRestMoney"};  // the coins that it takes
    LayoutField playBtn{this, "playBtn"};
    LayoutField garageBtn{this, "garageBtn"};
    LayoutField newAmountText{this, "newAmountText"};  // badge on the way to the garage
    LayoutField colorPlane{this, "colorPlane"};        // the background
    LayoutField nameText1{this, "nameText1"}, nameText2{this, "nameText2"}, nameText3{this, "nameText3"};
    LayoutField newText2{this, "newText2"}, newText3{this, "newText3"};  // "new" or "duplicate"
};

}  // namespace game
