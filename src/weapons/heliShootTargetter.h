#pragma once

#include "core/game.h"

namespace game {

/// Rockets of an attack helicopter that the player flies.
class heliShootTargetter : public Component {
public:
    bool hasAmmo = false;
    Ref<SceneObject> shootBtn;  ///< its button on the screen
    Ref<SceneObject> ammoFill;  ///< its gauge on the screen

    void shoot();                        ///< a salvo, when loaded
    void zeroAmmo();                     ///< starts reloading
    SceneObject* targetNetworkObject();  ///< the locked target, or a new object at the target mark
    void shootOverNetwork(SceneObject* targetObject);
};

}  // namespace game
