#pragma once

#include "core/game.h"

namespace game {

class ActivityEventManager;

/// Blends the main camera between the angled view and the view from above.
class cameraProjectionChange : public Component {
public:
    float ProjectionChangeTime = 0.5f;  ///< s
    bool alwaysTD = false;              ///< the player has fixed the view from above
    bool alwaysAV = false;              ///< the player has fixed the angled view
    Ref<ActivityEventManager> activityEventManager;

    void changeView();  ///< to the other view, unless the player has fixed one or the zombies are out
};

}  // namespace game
