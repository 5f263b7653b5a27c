#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class Light;
}  // namespace platform

namespace game {

/// The light bar of a police vehicle: red and blue by turns, or the strobe of special units. Its object carries the
/// siren and all lamps, so that a wreck puts out everything at once.
class policeLightsScript : public Component {
public:
    std::vector<Ref<SceneObject>> redLight, blueLight;  ///< scene values: the lamps
    std::vector<Ref<platform::Light>> red, blue;        ///< scene values: what they throw around them
    bool swatLights = false;                            ///< scene value: strobe
    bool lightsOFF = false;                             ///< scene value: the lamps flash, but throw no light
    bool lightsEnabled = true;                          ///< off: the lamps stay as they are

    void fadeSound();  ///< fades the siren out

    void onEnable() override;
    void onStart() override;

private:
    void blueOn();
    void redOn();
    void flashLeft();
    void flashRight();
    void flash(const std::vector<Ref<SceneObject>>& lamps, const std::vector<Ref<SceneObject>>& dark);
    void show(const std::vector<Ref<SceneObject>>& lamps, bool on);
    Routine fadeSiren();

    int swatCounter_ = 0;       // flashes of this colour so far
    bool lightToggle_ = false;  // the strobe is lit
};

}  // namespace game
