#pragma once

#include <array>

#include "services/inputRouter.h"

namespace game {

class characterSelectGui;
class selectionHalf;

/// Drives the selection screen by keyboard or gamepad: up and down run through the column, all else moves between the
/// buttons. Sits beside the `characterSelectGui`.
class inputControllerSelect : public inputRouter {
public:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

private:
    /// A direction that a key, a gamepad's button or the stick can hold.
    struct Way {
        vec2 step{0};
        platform::InputAction* key = nullptr;
        bool isNew = false;            // pressed since the last frame
        bool leans = false;            // the stick, that way
        float interval = 0, wait = 0;  // s between two repeats, and until the next; 0: there is none
    };

    selectionHalf& half() const;
    void followWays();
    void stopRepeats();
    void act(const vec2& way);

    // --- what is selected
    void link();
    void keepFocus();

    // --- the paints, which are too many for one step each
    bool isInGrid() const;
    void enterGrid();
    void tryPaint();
    void leaveGrid(SceneObject* to);
    void moveInGrid(const vec2& way);

    Ref<characterSelectGui> gui_;
    Ref<selectionHalf> workshop_;  // whose was open in the last frame
    std::array<Way, 4> ways_;
    int cposX_ = 0, cposY_ = 0;  // column from the right, row from below
};

}  // namespace game
