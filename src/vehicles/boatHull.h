#pragma once

#include <array>
#include <vector>

#include "core/game.h"

namespace platform {
class AudioSource;
class ParticleSystem;
class RigidBody;
}  // namespace platform

namespace game {

/// Carries a boat on the water at four points, and pushes it there. The object's forward axis points to its stern, so
/// everything here is named as the crew sees it. Whoever sails the boat calls this in each physics step.
class boatHull : public Component {
public:
    enum Point { sternLeft, sternRight, bowLeft, bowRight, points };

    std::array<Ref<SceneObject>, points> floatPositions;  ///< scene values: those at the stern turn with the rudder
    std::vector<Ref<platform::ParticleSystem>> waterParticles;  ///< scene value: the first two are the strong ones
    Ref<platform::AudioSource> engineSound;                     ///< scene value

    static constexpr float level = -1;                                    ///< a point rests at height 0, one above this
    std::array<float, points> waterLevel = {level, level, level, level};  ///< units, wanted: leans and lifts the boat
    std::array<float, points> waterLevelTarget = {};                      ///< the same, as it is now

    bool isAground() const;   ///< thrown onto land, where its engines hang in the air
    void settle();            ///< the levels are reached at once
    void ease(float time);    ///< or within some third of a second
    void lift(float spring);  ///< kg/s²: pulls each point to its level
    /// Against the point's forward axis, in kg * units/s².
    void push(Point point, float force);
    void turn(Point point, float yaw, float pitch = 0);  ///< degrees: where its push goes
    /// Particles per second for each unit/s, of the strong effects and the others; and the engine's pitch.
    void showWake(float strong, float weak);

    void onCreate() override;

private:
    Ref<platform::RigidBody> body_;
};

}  // namespace game
