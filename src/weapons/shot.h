#pragma once

#include "weapons/blast.h"

namespace game {

class Damageable;
class Run;

/// Whatever is fired, thrown or dropped, and ends where it strikes. Its maker sets the fields before it starts.
class shot : public Component {
public:
    int damage = 100;                       ///< of a direct hit, or the base of what its blast does
    Template explosionParticles = nullptr;  ///< scene value: what shows where it ends
    Ref<SceneObject> particles;             ///< scene value: its trail, which stays behind; none has none

    void onStart() override;

protected:
    bool isPlayersVehicle(const SceneObject& struck) const;
    /// A vehicle feels it, and its driver in his hands if he is the player.
    void damageVehicle(Damageable& health, int amount);
    void hurtWalker(const SceneObject& character);  ///< the player on foot loses a heart
    void burst(const Blast& blast);                 ///< sets off a blast here, and ends
    void dropTrail();                               ///< it stays behind, and fades
    void vanish();

    Ref<Run> gameManager;
};

}  // namespace game
