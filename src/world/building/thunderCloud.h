#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class AudioSource;
}

namespace game {

/// The storm cloud (tag "thunder"): drifts over the world, closes in on a player who stands still, and after its stroke
/// drifts off.
class thunderCloud : public Component {
public:
    bool goToTarget = false;  ///< closing in
    vec3 targetPos{0};        ///< where the player stands
    float distanceFloat = 0;  ///< s that the player has stood there; the cloud is overhead at 15
    bool didThunder = false;  ///< the lightning has struck

    Ref<SceneObject> look;              ///< scene value: grows as it closes in
    Ref<platform::AudioSource> rumble;  ///< scene value: heard meanwhile
    std::vector<Ref<SceneObject>> lm;   ///< scene value: where it flickers inside
    Ref<SceneObject> lml;               ///< scene value: the flicker, a line

    void onStart() override;
    void onFrame() override;

private:
    void doLM();
    Routine doLMRT();

    void threaten(float time);

    float closeness_ = 0;  // 0 far off .. 1 overhead
    float yValue_ = 7;     // units, bobs between 6.75 and 7.25
    float direction_ = 1;  // of the bobbing
};

}  // namespace game
