#pragma once

#include <string>

#include "core/game.h"
#include "core/layoutFields.h"
#include "core/moments.h"

namespace game {

/// The presentation of a special moment: a text, slow motion, and a turn around the player.
class cameraMovementEffect : public Component, public Moments, public LayoutFields {
public:
    bool doubleScoreBool = false;  ///< scene value: it also doubles the score

    void rotateCamEffect(Colour textColor, std::string eventText, bool useScore, int scoreToAdd) override;

private:
    Routine turn(int scoreToAdd);

    double titleEnds_ = 0;  // s of real time

    LayoutField guiCanvas{this, "eventCanvas"};  // shows the texts for a while, with "multiAnim" or "eventAnim"
    LayoutField eventTextObj{this, "eventTextObj"};
    LayoutField scoreTextObj{this, "scoreTextObj"};
    LayoutField stars{this, "stars"};
};

}  // namespace game
