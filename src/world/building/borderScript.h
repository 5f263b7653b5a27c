#pragma once

#include "core/game.h"

namespace game {

/// Mud that boils here and there in the land between two islands.
class borderScript : public Component {
public:
    Ref<SceneObject> particleMud;

    void onEnable() override;
};

}  // namespace game
