#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class AudioSource;
class ParticleSystem;
}  // namespace platform

namespace game {

class trainBehaviour;

/// An engine or carriage of a train: what it shows to people and drivers, its load, its horn and its rolling.
class setupTrain : public Component {
public:
    Ref<Collider> colliderTrain;            ///< scene value: its own body
    std::vector<Template> container;        ///< scene value: what it may be loaded with; none: it carries no freight
    Ref<platform::AudioSource> trainSound;  ///< scene value: rolling; or none
    Ref<platform::AudioSource> treinHorn;   ///< scene value: or none
    Ref<platform::ParticleSystem> rook;     ///< scene value: a puff with the horn

    void trainHorn();

    void onEnable() override;
    void onPhysicsStep() override;
    void onLateFrame() override;
    void onDisable() override;

private:
    void load();
    bool leads(const trainBehaviour& train) const;

    Ref<SceneObject> colliderObject_;  // stands for it, since people pass through the train itself
    bool isLoaded_ = false;
};

}  // namespace game
