#pragma once

#include "core/game.h"

namespace platform {
class AudioSource;
class LineRenderer;
class ParticleSystem;
}  // namespace platform

namespace game {

/// A bull bar that charges itself and blasts away what it hits.
class bullBar : public Component {
public:
    Ref<SceneObject> activeObject;  ///< the vehicle it sits on; none when it is not in use
    bool isActivated = false;
    float reloadTime = 10;  ///< s

    // --- scene values
    Ref<SceneObject> bar;                              ///< what one sees on the vehicle, as wide as 1 unit
    Ref<platform::LineRenderer> bullBarImage;          ///< a ring on the ground that closes with the charge
    Ref<platform::ParticleSystem> glow;                ///< while fully charged
    Ref<platform::ParticleSystem> explosionParticles;  ///< the burst
    Ref<platform::AudioSource> bullBarSound;

    void explode();  ///< when charged

    void onLateFrame() override;

private:
    void mount();
    void drawRing();
    void resetBullBar();
    void resetExplode() { canExplode_ = true; }

    Ref<SceneObject> mountedOn_;
    float powerValue_ = 0;  // 0..1: its charge
    bool canExplode_ = true;
};

}  // namespace game
