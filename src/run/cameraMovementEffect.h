#pragma once

#include <string>

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

/// The presentation of a special moment: a text, slow motion, and a turn around the player.
class cameraMovementEffect : public Component, public LayoutFields {
public:
    bool isRotating = false;       ///< the turn runs; the view does not blend meanwhile
    bool coversStars = false;      ///< its text stands where the police stars are
    bool doubleScoreBool = false;  ///< scene value: it also doubles the score

    void rotateCamEffect(Colour textColor, std::string eventText, bool useScore, int scoreToAdd);

private:
    Routine turn(int scoreToAdd);

    LayoutField guiCanvas{this, "eventCanvas"};  // shows the texts for a while, with "multiAnim" or "eventAnim"
    LayoutField eventTextObj{this, "eventTextObj"};
    LayoutField scoreTextObj{this, "scoreTextObj"};
    LayoutField stars{this, "stars"};
};

}  // namespace game
