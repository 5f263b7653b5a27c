#pragma once

#include "core/game.h"

namespace game {

/// Lets a hovercraft glide over water: a platform below the height of the land goes along with it and carries it.
class hoverCraftFloater : public Component {
public:
    Ref<SceneObject> floater;   ///< scene value: the platform, switched off until somebody drives
    float floatHeight = -0.2f;  ///< scene value: units; low enough for the land to come first, and for a step ashore

    void onStart() override;
    void onFrame() override;
    void onRemove() override;
};

}  // namespace game
