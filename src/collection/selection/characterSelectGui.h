#pragma once

#include "core/layoutFields.h"

namespace game {

class selectionHalf;

/// The selection screen (tag "characterSelectGui"): vehicles on the left, characters on the right. When both are
/// chosen, they are stored and the game goes on with them.
class characterSelectGui : public Component, public LayoutFields {
public:
    characterSelectGui();

    Ref<selectionHalf> vehicles, characters;  ///< scene values

    void goBack();  ///< closes a workshop, or leaves everything as it was

    void onStart() override;
    void onFrame() override;

private:
    void checkDoublePlay();
    Routine startScene(float pause);

    bool isLeaving_ = false;

    LayoutField divider{this, "divider"};        // between the halves
    LayoutField canvasLoad{this, "canvasLoad"};  // hides the change of scenes
};

}  // namespace game
