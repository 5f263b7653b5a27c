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

/// One of the components on that canvas; none in a scene without the online mode.
template <class T>
T* onlinePart(const Scene& scene) {
    const auto* online = scene.find<dontDestroyV2>("networkManager");
    return online && online->multiplayerCanvas ? online->multiplayerCanvas->template get<T>() : nullptr;
}

}  // namespace game
