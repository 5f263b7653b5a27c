#pragma once

#include "core/game.h"

namespace game {

/// The turret of the player's tank: turns to the nearest police, and fires every two seconds. On its pivot, with the
/// cannon below.
class tankTurret : public Component {
public:
    Ref<SceneObject> targetObject;  ///< whom it aims at

    void onFrame() override;

private:
    SceneObject* FindClosestEnemy() const;
    void rotateHorizontal();

    float chargeTime_ = 0;  // s with a target since the last shot
};

}  // namespace game
