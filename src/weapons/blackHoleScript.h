#pragma once

#include "core/game.h"

namespace game {

/// Pulls in what is near. The plain one lives for two seconds and spares its maker; the alien one waits for the player,
/// pulls at nobody else, and bursts when he is above it.
class blackHoleScript : public Component {
public:
    float pullRadius = 2;             ///< units
    float pullForce = 1;              ///< scene value: for 20 kg
    bool isAlien = false;             ///< scene value
    Template expParticles = nullptr;  ///< scene value: what shows when the alien one bursts
    Ref<SceneObject> shotBy;          ///< the vehicle that is not pulled

    void onStart() override;
    void onPhysicsStep() override;

private:
    void pull(const SceneObject* only);
    void waitForPlayer();
    void destroyObj() { object().destroy(); }
};

}  // namespace game
