#pragma once

#include "core/game.h"

namespace platform {
class ParticleSystem;
}

namespace game {

/// A boxing glove: knocks down whom it touches, one in a second.
class boxTrigger : public Component {
public:
    float boxForce = 0;                ///< strength of the power-up
    Ref<platform::ParticleSystem> ps;  ///< scene value: what shows of a hit

    void onEnable() override { canBox_ = true; }
    void onDisable() override;
    void onTrigger(Collider& other) override;

private:
    void resetBox() { canBox_ = true; }
    void strike(const vec3& opponent);

    bool canBox_ = true;
};

}  // namespace game
