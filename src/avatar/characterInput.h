#pragma once

#include <limits>

#include "core/translated.h"
#include "people/swimmer.h"

namespace game {

class gameManager;

/// The player's character on foot: walks, swims, climbs, flies, gets into vehicles and is knocked down.
class characterInput : public swimmer, public Translated {
public:
    /// A touch does nothing to it: what knocks it down is the force of a collision.
    characterInput() : swimmer({.standsUpTo = std::numeric_limits<float>::infinity(), .drag = 2}, 35) {}

    Ref<game::gameManager> gameManager;
    Ref<SceneObject> animObj;      ///< the visible body, hidden in a vehicle
    Ref<SceneObject> pelvis;       ///< what camera and world follow while the body falls
    Ref<SceneObject> selectedCar;  ///< the vehicle that is being entered
    bool isCop = false;            ///< online: police, not wanted

    float characterBaseSpeed = 6;  ///< units/s, of the chosen character
    float maxSpeed = 6;            ///< units/s, with power-ups
    float jetPackSpeed = 6;        ///< strength of the jetpack
    float inputMultiplier = 1;     ///< 0..1 of the walking speed: how far the stick is pushed
    vec3 targetPosition{0};        ///< where a stick or the arrow keys make it walk

    bool goToSelectedCar = false;  ///< walks to a vehicle's door
    bool isAutoWalking = false;    ///< walks there by itself
    bool hasJetPack = false;       ///< flies
    bool parachuteOpen = false;
    bool invulnerable = false;  ///< hits do nothing, for 1 s after leaving a vehicle
    bool canBox = false;        ///< wears boxing gloves
    bool cowboyEvent = false;   ///< stands still for a duel

    void setupInput(float maxSwimBreath);  ///< s of breath; the model is in place
    void setRespawnValues();               ///< online: everything as at first
    void translateStrings() override;

    // Vehicles
    void selectCar(SceneObject* newCar);  ///< picks the nearer door
    void setDoors(SceneObject* newCar);   ///< the player's own car
    void cancelEntering();
    void Test(bool isHeli, bool isLeft);  ///< steps out of a vehicle on that side

    // Hits
    void getHitByObject(bool byMine);  ///< knocked down, with impactForce
    void hitByWeapon() override { getHitByObject(true); }
    void makeRagdoll(bool canDrop) override;  ///< knocked down for good; online `canDrop` also loses the wanted role
    void addDrag();                           ///< the fallen body comes to rest after 2 s
    void restoreChar() override;              ///< never once the run is over
    void getMoving() override;
    void triggerWater() override;

    // Jetpack
    void useJetpack();
    void endJetPackAnim();
    void endJetPack();

private:
    void lookAt(SceneObject* target);
    void comeToRest();
};

}  // namespace game
