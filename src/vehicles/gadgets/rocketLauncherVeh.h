#pragma once

#include "vehicles/gadgets/gadget.h"

namespace game {

/// A firework on a vehicle that is aimed somewhere behind it and flies off, every six seconds. On one that stands it
/// just flies off.
class rocketLauncherVeh : public gadget {
public:
    Template rocketPrefab = nullptr;  ///< scene value

    void onEnable() override;
    void onFrame() override;

private:
    void angle();
    void shoot();
    void resetRocket();
    void showRocket(bool on);

    bool angleRocket_ = false;  // turns to its aim
    vec3 targetRotation_{0};    // degrees
};

}  // namespace game
