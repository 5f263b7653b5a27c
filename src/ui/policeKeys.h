#pragma once

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

class vehiclePhysics;

/// The two keys that only police players of a match have: a fresh police car when they are on foot, and a boost when
/// they drive. Both load for some seconds. It asks anew in each frame, so nobody else shows or hides them.
class policeKeys : public Component, public LayoutFields {
public:
    void respawn();  ///< in a police car, where the character stands
    void boost();

    void onLateFrame() override;

private:
    struct Key {
        float charge = 100;  // 0..100
        bool isReady = false;
    };
    void show(const LayoutField& holder, Key& key, bool isShown, bool mayBeReady) const;
    Routine drive(Ref<vehiclePhysics> car);

    Key spawn_, boost_;
    LayoutField spawnCopBtn{this, "spawnCopBtn"}, boostCopBtn{this, "boostCopBtn"};
};

}  // namespace game
