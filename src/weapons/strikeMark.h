#pragma once

#include "core/game.h"

namespace game {

/// Shows on the ground where a falling bomb will strike, and closes in on that place: there is time to get out of it.
class strikeMark : public Component {
public:
    Template ring = nullptr;  ///< scene value: 1 unit across

    void onStart() override;
    void onFrame() override;
    void onDisable() override;

private:
    Ref<SceneObject> mark;
    float fallsFrom = 1;  // units above the ground
};

}  // namespace game
