#pragma once

#include "core/game.h"

namespace game {

/// Sand that flies about a vehicle for a few seconds (tag "sandParticles").
class sandParticlesOnVehicle : public Component {
public:
    void setup(SceneObject& objectToFollow);
    void stop();  ///< the vehicle has left the sand

private:
    void dryUp();
    void destroyObject() { object().destroy(); }
};

}  // namespace game
