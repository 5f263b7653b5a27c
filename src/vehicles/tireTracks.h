#pragma once

#include <array>
#include <memory>

#include "core/game.h"
#include "vehicles/vehiclePhysics.h"

namespace platform {
class ParticleSystem;
}

namespace game {

/// What tyres leave behind: black marks and smoke where they slide on hard ground, dust where it is soft. Stands beside
/// vehiclePhysics, whose `tireEffects` switches it.
class tireTracks : public Component {
public:
    void raiseDust();  ///< all around, by a car that lands

    void onCreate() override;
    void onFrame() override;

private:
    void follow(size_t wheel, const vehiclePhysics& car, float time);
    void puff(const vehiclePhysics::Wheel& wheel, int count);

    Ref<platform::ParticleSystem> smoke_, marks_;
    std::array<vec3, 4> lastMark_{};
    std::array<float, 4> owedSmoke_{};
};

}  // namespace game
