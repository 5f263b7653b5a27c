#pragma once

#include "core/game.h"

namespace game {

/// Keeps the online mode across scenes. Found by the tag "networkManager".
class dontDestroyV2 : public Component {
public:
    /// Carries networkManagerRooms, networkMainData and networkObjectManager; switched off while offline.
    Ref<SceneObject> multiplayerCanvas;

    void connectToMultiplayer();  ///< opens the lobby
};

}  // namespace game
