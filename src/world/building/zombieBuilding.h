#pragma once

#include "core/game.h"

namespace game {

/// The zombies' ruin. While they are out, lightning plays behind its windows.
class zombieBuilding : public Component {
public:
    bool eventActive = false;                    ///< they are out
    Ref<SceneObject> activeBuildingColorObject;  ///< scene value: the light, hidden at rest
    vec3 door{0};                                ///< scene value, in the ruin's own frame

    void flasher();

    void onDisable() override { eventActive = false; }

private:
    Routine flashColor();
};

}  // namespace game
