#pragma once

#include "core/game.h"

namespace game {

/// A junction whose closed side gets a railing, its first child, where it lies at the water.
class setupRailing : public Component {
public:
    void enableRailing(bool isNearWater) {
        if (SceneObject* railing = object().child(0)) railing->setActive(isNearWater);
    }
};

}  // namespace game
