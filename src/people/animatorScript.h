#pragma once

#include <array>
#include <string>

#include "core/game.h"
#include "world/generation/mapCodes.h"

namespace platform {
class AudioSource;
}

namespace game {

class ColorHolder;

/// Hears the feet and arms in somebody's animations: leaves footprints, and sounds for the player's own character.
class animatorScript : public Component {
public:
    animatorScript();

    bool canPlayAudio = false;   ///< the player's own character
    bool royaleNotMine = false;  ///< online: another player's, which stays silent
    Ref<platform::AudioSource> sourceAudio;
    std::array<Colour, levelThemes> levelColorGrass, levelColorGravel;  ///< of the prints, by level theme

    void footStepParticle(int foot);   ///< 0 left, 1 right
    void playSound(std::string type);  ///< "water" for a stroke, which quests count, else a step
    void shootMP();                    ///< the shot of online police

private:
    const ColorHolder* groundBelow() const;
    vec4 stepColor(const ColorHolder& ground) const;
    void countStroke();
};

}  // namespace game
