#pragma once

#include "platform/scene/sceneObject.h"

namespace platform {

/// Makes an object one that all games of an online match share: which one it is, and whose.
class NetworkView : public Component {
public:
    int id = 0;          ///< the same in every game of the match
    int owner = 0;       ///< number of the player whose game decides about it; 0: the room's master
    bool isMine = true;  ///< this game decides about it
};

/// Whether this game decides about an object. Always so offline, and for whatever no match shares.
inline bool isMine(const SceneObject& object) {
    const auto* view = object.get<NetworkView>();
    return !view || view->isMine;
}

/// Whether the games of a match share this object.
inline bool isShared(const SceneObject& object) {
    return object.get<NetworkView>() != nullptr;
}

}  // namespace platform
