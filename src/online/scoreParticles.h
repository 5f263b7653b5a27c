#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class ParticleSystem;
}

namespace game {

/// Sparks that rise around the local player while he is wanted. Their colour tells how much he earns.
class scoreParticles : public Component {
public:
    Ref<platform::ParticleSystem> sparks;  ///< scene value
    std::vector<vec4> particlesColor;      ///< scene value: by rank, from the fewest points a second to the most

    void enableParticlesMP(bool enable, int scoreRank);
    void onFrame() override;
};

}  // namespace game
