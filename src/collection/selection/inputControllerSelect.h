#pragma once

#include <vector>

#include "services/inputRouter.h"

namespace game {

class characterSelectGui;
class selectionHalf;

/// Drives the selection screen by keyboard or gamepad: up and down run through the column, all else moves between the
/// buttons, from one half to the other too. Sits beside the `characterSelectGui`.
class inputControllerSelect : public inputRouter {
public:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

private:
    selectionHalf& half() const;
    void listenTo(platform::InputAction& key, const vec2& way);
    vec2 heldWay();
    void followWays();
    void act(const vec2& way);

    // --- what is selected
    void link();
    void keepFocus();

    // --- the paints, which are too many for one step each
    void enterGrid();
    void leaveGrid(SceneObject* to);
    void moveInGrid(const vec2& way);

    Ref<characterSelectGui> gui_;
    std::vector<vec2> taps_;         // since the last frame
    vec2 way_{0};                    // held since the last change
    float interval_ = 0, wait_ = 0;  // s between two repeats, and until the next
    bool isMakeshift_ = false;       // what is selected only fills in for "choose"
    bool isInGrid_ = false;
    int cposX_ = 0, cposY_ = 0;  // column from the right, row from below
};

}  // namespace game
