#pragma once

#include "core/onlinePart.h"

namespace game {

/// Keeps the online mode across scenes. Found by the tag "networkManager".
class dontDestroyV2 : public OnlineMode {
public:
    void connectToMultiplayer();  ///< opens the lobby
};

}  // namespace game
