#pragma once

#include "core/game.h"

namespace game {

/// Carries what the online mode consists of, across scenes (tag "networkManager"); switched off while offline.
class OnlineMode : public Component {
public:
    Ref<SceneObject> multiplayerCanvas;
};

/// One of its parts, such as the `Match`; none in a scene without the online mode.
template <class T>
T* onlinePart(const Scene& scene) {
    const auto* online = scene.find<OnlineMode>("networkManager");
    return online && online->multiplayerCanvas ? online->multiplayerCanvas->template get<T>() : nullptr;
}

}  // namespace game
