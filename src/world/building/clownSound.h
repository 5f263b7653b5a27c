#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
struct AudioClip;
}

namespace game {

/// A clown who laughs, honks and whistles, never the same twice in a row.
class clownSound : public Component {
public:
    std::vector<const platform::AudioClip*> sound;  ///< scene value
    int lastInt = 10;                               ///< number of the clip played last

    void onEnable() override;
    void playSound();
    int getRI();  ///< number of the next clip; -1 where there is none

private:
    void playLater();
};

}  // namespace game
