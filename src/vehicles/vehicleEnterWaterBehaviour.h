#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class ParticleSystem;
class RigidBody;
}  // namespace platform

namespace game {

/// A vehicle in water: it floats for a while, then sinks, and whoever drives it gets out.
class vehicleEnterWaterBehaviour : public Component {
public:
    bool isInWater = false;
    bool startVehicle = false;             ///< scene value: the menu's car, which is put back on land
    float waterLevel = -1.2f;              ///< units, height of the surface
    float sinkingTime = 5;                 ///< s until it has sunk by one unit
    std::vector<Ref<SceneObject>> wheels;  ///< scene value: where the water carries it
    std::vector<float> weightFactor;       ///< scene value: share of each of them
    Template splash = nullptr;             ///< scene value: particles at the surface
    Template bubbles = nullptr;            ///< scene value: particles once it goes under

    void enteredWater();

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    void onPhysicsStep() override;

private:
    bool isWaitingInMenu() const;
    void putBackOnLand();
    void restoreDrag();
    Routine stepoutRoutine();
    void stepOut();
    void royaleDestroy();
    Ref<platform::ParticleSystem> effect(Template recipe);

    Ref<platform::RigidBody> body_;
    Ref<platform::ParticleSystem> waterParticles_, waterParticlesBubbles_;
    float floatLevel_ = 1;  // units above the surface that the wheels seek
    bool drowned_ = false;  // under water
    float savedDrag_ = 0, savedAngDrag_ = 0;
};

}  // namespace game
