#pragma once

#include "weapons/shot.h"

namespace game {

/// A bullet of an officer or a gun. The police hit nothing but the player, his own guns hit everything.
class bulletScript : public shot {
public:
    bool isAlienBullet = false;  ///< scene value: sounds different
    bool byMain = false;         ///< fired by the player

    void onEnable() override;
    void onPhysicsStep() override;
    void onContact(const Contact& contact) override;

private:
    void strike(SceneObject& struck);
    void destroyAfterTime() { vanish(); }
};

}  // namespace game
