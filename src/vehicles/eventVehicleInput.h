#pragma once

#include "core/activities.h"
#include "vehicles/sideSteering.h"

namespace game {

/// Drives the special vehicles whose first entry begins an activity event. They stand in their place until somebody
/// takes them. Tagged "eventVehicle".
class eventVehicleInput : public sideSteering {
public:
    Activity activity = Activity::none;  ///< scene value: what it begins
    bool canActivateEvent = true;        ///< it has not begun yet
    bool isRacer = false;                ///< somebody else drives it, in a race

    void enter() override;

    void onEnable() override;
    void onFrame() override;

protected:
    Cornering cornering(float side, bool byKeys) const override;

private:
    void liven();
};

}  // namespace game
