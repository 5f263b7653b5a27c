#pragma once

#include <array>
#include <memory>

#include "core/game.h"

namespace platform {
class ParticleSystem;
}

namespace game {

class vehiclePhysics;

/// What tyres leave behind: black marks and smoke where they slide on hard ground, dust where it is soft. Stands beside
/// vehiclePhysics, whose `tireEffects` switches it.
class tireTracks : public Component {
public:
    void onCreate() override;
    void onFrame() override;

private:
    void follow(size_t wheel, const vehiclePhysics& car, float time);

    Ref<platform::ParticleSystem> smoke_, marks_;
    std::array<vec3, 4> lastMark_{};
    std::array<float, 4> owedSmoke_{};
};

}  // namespace game
