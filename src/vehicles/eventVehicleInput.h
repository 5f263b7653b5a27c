#pragma once

#include <array>
#include <vector>

#include "core/game.h"

namespace game {

class gameManager;

/// Drives the special vehicles whose first entry starts an activity event. Tagged "eventVehicle".
class eventVehicleInput : public Component {
public:
    // What it is; at most one of them.
    bool zombie = false;     ///< car of the zombie outbreak
    bool army = false;       ///< tank
    bool circuit = false;    ///< race car
    bool fireTruck = false;  ///< fire engine with a water cannon
    bool clown = false;      ///< throws presents
    bool bank = false;       ///< police car of the bank robbery

    bool canSteer = true;          ///< the player may steer it
    bool stopTheCar = false;       ///< braked, as it stands before it is entered
    bool canActivateEvent = true;  ///< the next entry starts the event
    bool currentMain = false;      ///< the player has entered it
    float timer = 0;               ///< s of game time: when it came to a standstill, or was entered
    float extraEnginePower = 1;    ///< factor of the engine power-up
    Ref<game::gameManager> gameManager;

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

    void makeDrivable();  ///< the player enters it
    /// Steers by the sign of the amount, -1 left .. 1 right.
    void alternativeSteer(float inputAmount, bool isBraking);
    void setupExtraEnginePower();
    void setEnginePowerToBase();
    void zeroAmmo();   ///< starts reloading
    void shootTank();  ///< fires when loaded
};

}  // namespace game
