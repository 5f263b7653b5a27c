#pragma once

#include <limits>

#include "people/swimmer.h"
#include "platform/render/camera.h"
#include "vehicles/vehicleDoor.h"

namespace game {

class Run;

/// The player's character on foot: walks, swims, climbs, flies, gets into vehicles and is knocked down.
class characterInput : public swimmer {
public:
    /// A touch does nothing to it: what knocks it down is the force of a collision.
    characterInput() : swimmer({.standsUpTo = std::numeric_limits<float>::infinity(), .drag = 2}) {}

    Ref<Run> gameManager;
    Ref<SceneObject> animObj;      ///< the visible body, hidden in a vehicle
    Ref<SceneObject> pelvis;       ///< what camera and world follow while the body falls
    Ref<SceneObject> selectedCar;  ///< the vehicle that is being entered
    bool isCop = false;            ///< online: police, not wanted

    float characterBaseSpeed = 6;  ///< units/s, of the chosen character
    float maxSpeed = 6;            ///< units/s, with power-ups
    float jetPackSpeed = 6;        ///< strength of the jetpack
    float inputMultiplier = 1;     ///< 0..1 of the walking speed: how far the stick is pushed
    vec3 targetPosition{0};        ///< where a stick or the arrow keys make it walk

    bool goToSelectedCar = false;  ///< gets into a vehicle, and can't be steered meanwhile
    bool isAutoWalking = false;    ///< is still on the way to its door
    bool hasJetPack = false;       ///< flies
    bool parachuteOpen = false;
    bool invulnerable = false;  ///< hits do nothing, for 1 s after leaving a vehicle
    bool canBox = false;        ///< wears boxing gloves
    bool cowboyEvent = false;   ///< stands still for a duel

    void setupInput(float maxSwimBreath);  ///< s of breath; the model is in place
    void setRespawnValues();               ///< online: forgets how he was lost, since he has a new vehicle

    // Vehicles
    void selectCar(SceneObject* newCar);  ///< walks to the nearer door of that vehicle, and gets in
    void cancelEntering();
    void stepOut(bool isHeli, bool isLeft);  ///< has just been put beside the vehicle, on that side
    void Test(bool isHeli, bool isLeft) { stepOut(isHeli, isLeft); }  ///< the first name of `stepOut`

    // Hits
    void getHitByObject(bool byMine);  ///< knocked down, with impactForce
    void hitByWeapon() override { getHitByObject(true); }
    void hitByVehicle() override { getHitByObject(false); }
    void makeRagdoll(bool canDrop) override;  ///< knocked down for good; online `canDrop` also loses the wanted role
    void restoreChar() override;              ///< never once his run is over
    void getMoving() override;
    void triggerWater() override;

    // In the air
    void useJetpack();  ///< takes off with a bang
    void endJetPack();
    void showParachute(bool isOpen);

    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    void onPhysicsStep() override;

protected:
    bool canDive() const override { return !hasJetPack && !isAtDoor(); }
    bool canClimb(std::string_view /*tag*/) const override { return !selectedCar || scene().isMatch; }

private:
    // characterInput.cpp
    void breathe();
    void showBreath();
    void seeClearly();
    platform::ScreenEffect* corners() const;
    void climbsOut() override;
    void steer();
    void steerByTouch();
    float pace() const;
    void hunt();
    void keepInWorld();
    Routine watchProgress();

    // characterInput_vehicles.cpp
    bool isAtDoor() const { return goToSelectedCar && !isAutoWalking; }
    Routine passObstacles();
    void walkToSelectedCar();
    void arrive();
    bool isLocked() const;
    bool climbsInAnywhere() const;
    void lineUp();
    Routine stepIn();
    void sitDown();
    void tellSteppingIn(bool on);
    void makeSmall();
    void setSize(float size);
    void invulnerableFalse() { invulnerable = false; }

    // characterInput_air.cpp
    bool fly(float pace);
    void showFlight();
    void openParachute();
    void closeParachute();

    // characterInput_hits.cpp
    void fall(const vec3& push);
    void drown();
    void lookAt(SceneObject* target);
    void comeToRest();

    float swimPerformance_ = 10;         // s of breath that he has at most
    float currentSwimPerformance_ = 10;  // s of breath left
    float airless_ = 0;                  // s without breath, since the last lost heart
    bool gasps_ = false;                 // sees dark corners, for want of breath
    platform::ScreenEffect usualCorners_;
    double nextThrob_ = 0;  // s of game time, of the bar that shows his breath

    Ref<SceneObject> activeParachute_;
    float jetpackHeight_ = 0;  // units that the jetpack lifts him to, soon 2

    Entrance entrance_;  // of the selected vehicle
    platform::RoutineId passing_ = 0, steppingIn_ = 0;
    float aside_ = 0;               // degrees from the straight way to it, while he passes something
    bool shrinks_ = false;          // into the seat
    bool wasRescuedAhead_ = false;  // from below the ground, the last time along z
    bool isHunting_ = false;        // online: shoots at somebody wanted
};

}  // namespace game
