#pragma once

#include <array>

#include "core/game.h"

namespace game {

class mapObjectManager;
class mapView;
class worldMapScreen;

/// Moves the map of the pause: by one finger or the mouse, by two fingers or the wheel, by keys or a gamepad. A short
/// tap sets the pointer. Sits beside the `worldMapScreen`.
class mapHands : public Component {
public:
    bool cantSetPointer = false;  ///< the question whether to give up has just closed

    void onStart() override;
    void onFrame() override;
    Routine resetPointerCR();  ///< taps count again, a moment later

private:
    void touchMap2();
    void drag(const platform::Touch& touch);
    void pinch(const platform::Touch& first, const platform::Touch& second);
    bool isTap(const platform::Touch& touch) const;
    void useKeys();
    void coast();

    Ref<worldMapScreen> screen_;
    Ref<mapView> view_;
    Ref<mapObjectManager> marks_;
    int panFingerId_ = -1;                     // the finger that drags; -1: none, or it came down on a button
    vec2 touchBegan_{0}, lastPanPosition_{0};  // pixels
    double touchTimeBegin_ = 0;                // s of real time
    std::array<vec2, 2> lastZoomPositions_{};  // pixels
    bool wasZoomingLastFrame_ = false;
    vec2 continueMoveVector_{0};  // units/s of the finger's last step: so the map runs on when it has let go
    bool continueMove_ = false;
};

}  // namespace game
