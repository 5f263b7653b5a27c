#pragma once

#include "vehicles/air/autopilot.h"

namespace game {

class pijlScriptItem;

/// The helicopter that brings a care package: flies to the player, opens its hatch over him, throws the crate and
/// leaves. It starts when its object is switched on.
class careHeliBehaviour : public autopilot {
public:
    // --- scene values
    Template kratjePrefab = nullptr;         ///< the crate
    Ref<SceneObject> kratjeTransformTarget;  ///< where it comes out, against its forward axis
    Ref<SceneObject> luikPivot;              ///< the hatch
    Ref<pijlScriptItem> arrowPickupItem;     ///< leads to what was dropped

    void onEnable() override;
    void onFrame() override;
    void onPhysicsStep() override;

private:
    SceneObject* target() const;
    bool isOver(const SceneObject& player) const;
    Routine instantiateCarePackage();
    void throwCrate();
    void moveHatch();

    bool heliStopped_ = false;  // drops
    bool isHatchOpen_ = false;
    float lerpToValue_ = 0;     // degrees: the hatch
    double activateTimer_ = 0;  // s of game time
};

}  // namespace game
