#pragma once

#include "ui/pointingArrow.h"

namespace game {

/// An arrow around the player that points at a target: of the activity events (tag "targetArrow"), of a passenger's
/// ride, or online at a wanted player.
class pijlScript : public pointingArrow {
public:
    Ref<SceneObject> lookatTarget;             ///< what it points at; none: at the pointer on the map
    Ref<SceneObject> lookAtTargetAlternative;  ///< online: the wanted player's character, preferred while it is active
    Ref<SceneObject> navigatePointer;  ///< the pointer set on the map of the pause; inactive while there is none
    float myDistance = 0;              ///< online, units: half the distance to the target
    float scaleFactor = 1;             ///< online: 1 for the nearest target, less for the others
    bool taxiArrow = false;            ///< scene value: leads a passenger's ride
    bool mpArrow = false;              ///< scene value: leads to a wanted player
    bool currentlyWanted = false;      ///< online: the player is wanted, which hides it
    bool gameStarted = false;          ///< online: the match has begun

    /// Leads that vehicle to where its passenger wants to go.
    void setTaxiPos(const vec3& targetPosTaxi, SceneObject& taxiCar, int taxiID);
    void stopTaxi();

    SceneObject* wanted() const;  ///< online: on foot he is where his character is, else where his vehicle is

    void onLateFrame() override;

private:
    void leadTaxi();
    void leadToWanted(const vec3& player);

    Ref<SceneObject> taxi_;
    vec3 destination_{0};
    int activeTaxiID_ = 0;  // the quest of the ride
    vec3 lastPlace_{0};     // online: where the target was last seen
};

}  // namespace game
