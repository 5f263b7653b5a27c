#pragma once

#include <array>
#include <vector>

#include "vehicles/carController.h"

namespace game {

/// Drives the special vehicles whose first entry starts an activity event. Tagged "eventVehicle".
class eventVehicleInput : public carController {
public:
    // What it is; at most one of them.
    bool zombie = false;     ///< car of the zombie outbreak
    bool army = false;       ///< tank
    bool circuit = false;    ///< race car
    bool fireTruck = false;  ///< fire engine with a water cannon
    bool clown = false;      ///< throws presents
    bool bank = false;       ///< police car of the bank robbery

    bool canActivateEvent = true;  ///< the next entry starts the event
    bool currentMain = false;      ///< the player has entered it

    // Race
    std::vector<vec2> targetPoints;  ///< the route, in cells
    int currentTargetID = 0;         ///< the route point it heads for
    float distanceToTarget = 0;      ///< units
    int lap = 0;                     ///< laps done
    bool isRacer = false;            ///< an opponent, who drives by himself
    bool finished = false;           ///< the race is over for this car
    bool failed = false;             ///< the player gave up

    // Fire engine
    std::array<Ref<SceneObject>, 6> fireObjects;  ///< the fires to put out
    Ref<SceneObject> yPivot;                      ///< the cannon, which turns towards them

    // Tank
    Ref<SceneObject> shootBtn;  ///< its button on the screen
    Ref<SceneObject> ammoFill;  ///< its gauge on the screen
    float reloadTime = 5;       ///< s between shots

    void enter() override;
    void zeroAmmo();   ///< starts reloading
    void shootTank();  ///< fires when loaded
};

}  // namespace game
