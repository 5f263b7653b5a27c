#pragma once

#include "core/layoutFields.h"

namespace game {

class gameManager;

/// Watches the run in every frame, beside its `gameManager`: heights where the player may not stay,
/// standing still, which draws a storm, the fuel tanker, and the wreck of the player's vehicle.
class runWatch : public Component, public LayoutFields {
public:
    Ref<SceneObject> lightning;  ///< scene value: the bolt, a line; gone after the stroke

    void onStart() override;
    void onFrame() override;

private:
    void watchHeight(const SceneObject& player);
    void warn(float& counter, float grace);
    void watchStandstill(const SceneObject& player);
    Routine lightningStrike();
    void layBolt();
    void watchTanker(SceneObject& vehicle);
    void watchWreck(const SceneObject& vehicle);
    void wreckPlayer();

    LayoutField restrictedPanel{this, "restrictedPanel"};  // warns of the height, with the seconds left
    LayoutField restrictedCounterObj{this, "restrictedCounterObj"};
    LayoutField tankerSlider{this, "tankerSlider"};  // s driven in a fuel tanker, 0..30

    Ref<gameManager> run_;
    float restrictedCounter_ = 0;  // s above the limit
    float zoneCounter_ = 0;        // s where the wanted may not fly
    float countDown_ = 10;         // s left of the warning
    float stuckCounter_ = 0;       // s around one spot
    vec3 stuckPosition_{0};
    bool didLightning_ = false;
    float tankerTime_ = 0;      // s at the wheel of this fuel tanker
    double wreckedSince_ = -1;  // s of game time when the vehicle's health was first seen below 1; -1: it is fine
};

}  // namespace game
