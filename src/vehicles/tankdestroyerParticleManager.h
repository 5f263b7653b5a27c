#pragma once

#include "core/game.h"

namespace game {

/// Makes the smoke of an exhaust thicker, the faster its vehicle goes.
class tankdestroyerParticleManager : public Component {
public:
    void onLateFrame() override;
};

}  // namespace game
