#pragma once

#include "core/layoutFields.h"

namespace game {

/// The choice of a vehicle by the player on foot, and the way out of one, beside the `gameGUI`.
class vehicleChoice : public Component, public LayoutFields {
public:
    void enteringVehicle();  ///< the player takes the vehicle that is offered
    void swapVehicle();      ///< the next one is offered
    void cancelEnter();
    void exitVehicle();
    void running();  ///< the character walks: nothing to get out of, new vehicles may be offered
    void hideLine();
    void showExitCarBtn();
    void dontShowExitCarBtn();

private:
    LayoutField exitCarBtn{this, "exitCarBtn"};
    LayoutField enterVehicleBtn{this, "enterVehicleBtn"};
    LayoutField swapVehicleBtn{this, "swapVehicleBtn"};
    LayoutField cancelBtn{this, "cancelBtn"};
};

}  // namespace game
