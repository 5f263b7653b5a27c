#pragma once

#include "weapons/homingRocket.h"

namespace game {

/// The rocket of the player's turret. Where it ends, things are pulled together first and blown apart then. UFOs it
/// brings down, and others near them.
class vehicleWeaponProjectile : public homingRocket {
public:
    Ref<SceneObject> shotBy;                   ///< the vehicle that fired it
    Template hole = nullptr;                   ///< scene value: what pulls
    Template explosionParticlesUFO = nullptr;  ///< scene value: what shows where a UFO ends

    void onPhysicsStep() override;

private:
    void strike(SceneObject& struck) override;
    void explodeRocket() override;
    void explosionForce();
    Routine ufoExplode();
    SceneObject* FindClosestUfo(const vec3& position) const;
    void hide();
};

}  // namespace game
