#pragma once

#include <string>

#include "core/game.h"

namespace game {

/// Hears the events in a character's animations: footsteps, strokes, the end of a climb.
class animatorScript : public Component {
public:
    Ref<SceneObject> mainCharacter;  ///< whose model this is
    bool showSteps = false;          ///< the ground shows footprints
    Colour stepColor{0, 0, 0, 0};    ///< of the footprints
    bool canPlayAudio = false;       ///< the player's own character
    bool royaleNotMine = false;      ///< online: another player's, which stays silent

    void playSound(std::string type);  ///< "water" for a stroke, else a step
    void setClip(std::string type);    ///< the ground's sound: "grass", "sand" or "concrete"
};

}  // namespace game
