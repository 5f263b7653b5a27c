#pragma once

#include <vector>

#include "core/game.h"
#include "weapons/keyWeapon.h"

namespace game {

class targetMarkTrigger;

/// Rockets of an attack helicopter that the player flies. A mark floats ahead of it; what it touches is locked, until
/// it is left behind.
class heliShootTargetter : public Component, public keyWeapon {
public:
    // --- scene values
    Ref<targetMarkTrigger> targetMark;  ///< near the ground, ahead
    Ref<SceneObject> targetMarkLocked;  ///< sits on the locked target
    Template apacheRocket = nullptr;
    std::vector<Ref<SceneObject>> apacheRocketLocation;  ///< launch points

    bool isMounted() const override;
    bool canShoot() const override;
    void shoot() override;  ///< a rocket from each launch point

    SceneObject* targetNetworkObject();                ///< the locked target, or a new object at the mark
    void shootOverNetwork(SceneObject* targetObject);  ///< online: in all games

    void onEnable() override;
    void onLateFrame() override;

private:
    bool isInAir() const;
    void showMarks(bool isAiming, const SceneObject* locked);
    void tellMatch();
    Routine shootRockets(Ref<SceneObject> target);
    void shootRocket(size_t rocketNr, SceneObject& target);

    bool wasMounted_ = false;
};

}  // namespace game
