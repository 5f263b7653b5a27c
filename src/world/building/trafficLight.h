#pragma once

#include "core/game.h"

namespace game {

class Run;

/// Shows who may go, from the phase that all junctions share. It stands for the road that runs along its object's z.
class trafficLight : public Component {
public:
    Ref<SceneObject> red, amber, green;  ///< the lamps while they shine

    void onFrame() override;

private:
    Ref<Run> gameManager_;
};

}  // namespace game
