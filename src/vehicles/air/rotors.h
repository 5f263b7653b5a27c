#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class AudioSource;
}

namespace game {

class propScript;

/// All rotors or propellers of an aircraft, and the sound that rises and falls with them. It needs one at least.
class rotors : public Component {
public:
    float full = 50;                       ///< scene value: speed that carries it
    float runsDown = 20;                   ///< scene value: how much of that it loses in a second
    Ref<platform::AudioSource> propSound;  ///< scene value

    void spinUp() { goal_ = full; }
    void runDown() { goal_ = 0; }
    void setSpeed(float speed);                    ///< at once
    float share() const { return speed_ / full; }  ///< 0 they stand .. 1 they carry

    void onCreate() override;
    void onEnable() override;
    void onFrame() override;

private:
    void show();

    std::vector<Ref<propScript>> props_;
    float speed_ = 0, goal_ = 0;
};

}  // namespace game
