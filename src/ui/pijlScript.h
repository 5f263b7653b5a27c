#pragma once

#include "core/game.h"

namespace game {

/// An arrow around the player that points at a target: of the activity events (tag "targetArrow"), of a passenger's
/// ride, or online at a wanted player.
class pijlScript : public Component {
public:
    Ref<SceneObject> lookatTarget;             ///< what it points at; none hides it
    Ref<SceneObject> lookAtTargetAlternative;  ///< online: the wanted player's character, preferred while it is active
    Ref<SceneObject> navigatePointer;          ///< the pointer set on the map of the pause
    float myDistance = 0;                      ///< online, units: half the distance to the target
    float scaleFactor = 1;                     ///< online: 1 for the nearest target, less for the others
    bool taxiArrow = false;                    ///< scene value: leads a passenger's ride
    bool mpArrow = false;                      ///< scene value: leads to a wanted player
    bool currentlyWanted = false;              ///< online: the player is wanted, which hides it
    bool gameStarted = false;                  ///< online: the match has begun

    void setTaxiPos(const vec3& targetPosTaxi, SceneObject& taxiCar, int taxiID);
    void stopTaxi();
};

}  // namespace game
