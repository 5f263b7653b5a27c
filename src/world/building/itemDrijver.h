#pragma once

#include "core/game.h"

namespace platform {
class ParticleSystem;
class RigidBody;
}  // namespace platform

namespace game {

/// A small loose thing that floats for good once it has fallen into the water.
class itemDrijver : public Component {
public:
    bool isInWater = false;
    float waterLevel = -1.2f;  ///< units, height of the surface
    float floatLevel = 0.1f;   ///< units above the surface that it seeks, before its weight pulls it down a little

    void triggerWater();

    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    void onPhysicsStep() override;

private:
    Ref<platform::RigidBody> body_;
    Ref<platform::ParticleSystem> waterParticles_;
    float savedDrag_ = 0, savedAngDrag_ = 0;  // on land
};

}  // namespace game
