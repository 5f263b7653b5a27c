#pragma once

#include <string>

#include "core/game.h"

namespace platform {
class AudioSource;
}

namespace game {

/// Hears the feet and arms in somebody's animations: leaves footprints, and sounds for the player's own character.
class animatorScript : public Component {
public:
    animatorScript();

    bool showSteps = false;        ///< the ground shows footprints
    Colour stepColor{0, 0, 0, 0};  ///< of the footprints
    bool canPlayAudio = false;     ///< the player's own character
    bool royaleNotMine = false;    ///< online: another player's, which stays silent
    Ref<platform::AudioSource> sourceAudio;

    void footStepParticle(int foot);   ///< 0 left, 1 right
    void playSound(std::string type);  ///< "water" for a stroke, which quests count, else a step
    void setClip(std::string type);    ///< the ground's sound: "grass", "sand" or "concrete"
    void shootMP();                    ///< the shot of online police

private:
    void countStroke();
};

}  // namespace game
