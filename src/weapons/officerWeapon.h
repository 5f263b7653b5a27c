#pragma once

#include "core/game.h"

namespace game {

/// What an officer fires with: a gun, or the homing rockets of a rocket man, which he sends after aircraft by himself.
class officerWeapon : public Component {
public:
    Template bullet = nullptr;  ///< scene value: none for a rocket man
    Template rocket = nullptr;  ///< scene value: none for all others
    int damage = 20;            ///< scene value: of each shot
    Ref<SceneObject> target;    ///< whom the officer hunts; he keeps it up to date

    void shootBullet();  ///< straight ahead

    void onEnable() override;

private:
    void tryShootRocket();
    void shootRocket();
};

}  // namespace game
