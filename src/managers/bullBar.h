#pragma once

#include "core/game.h"

namespace game {

/// A bull bar that charges itself and blasts away what it hits.
class bullBar : public Component {
public:
    Ref<SceneObject> activeObject;  ///< the vehicle it sits on; none when it is not in use
    bool isActivated = false;
    float reloadTime = 10;  ///< s

    void explode();  ///< when charged
};

}  // namespace game
