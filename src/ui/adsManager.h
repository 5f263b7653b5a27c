#pragma once

#include "core/game.h"

namespace game {

/// Rewarded videos (tag "adsManager", kept across scenes).
class adsManager : public Component {
public:
    bool inWinScene = false;       ///< the prize machine is open and takes the reward
    Ref<SceneObject> GUIObj;       ///< carries the main interface
    Ref<SceneObject> slotManager;  ///< carries the prize machine

    bool checkIfAdLoaded();  ///< if none is ready, begins to load one
    void showAd();
};

}  // namespace game
