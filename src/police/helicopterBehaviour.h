#pragma once

#include <vector>

#include "police/hunter.h"
#include "vehicles/air/autopilot.h"

namespace game {

class copsManager;
struct PoliceUnit;

/// A helicopter of the police, the army or the aliens. A carrier lets officers down a rope where somebody has stopped;
/// an attack helicopter fires rockets.
class helicopterBehaviour : public autopilot, public hunter {
public:
    const PoliceUnit* unit = nullptr;  ///< scene value: its row

    Ref<SceneObject> copPosition;  ///< scene value: where officers come out; none: it carries nobody
    Ref<SceneObject> rope;         ///< scene value: one unit long, hangs from its upper end

    Template apacheRocket = nullptr;                     ///< scene value: none: it does not fire
    std::vector<Ref<SceneObject>> apacheRocketLocation;  ///< scene value: launch points, in their order
    bool onlyShootHeli = false;                          ///< scene value: spares whoever is on the ground

    void sendAway() override { flyAway = true; }
    void wreck() override;

    void onEnable() override;
    void onFrame() override;
    void onPhysicsStep() override;

private:
    bool checkIfStop(const SceneObject& prey) const;
    Routine instantiateCharacters();
    void instantiateSingleCharacter();
    Routine expandRope();
    Routine retractRope();
    void showRope(float length);
    void resetStopHeli() { canStopHeli_ = true; }

    bool isInFront(const SceneObject& prey) const;
    Routine shootRockets(Ref<SceneObject> prey);
    void shootRocket(size_t rocketNr, SceneObject& prey);

    Ref<copsManager> police_;
    bool heliStopped_ = false;  // lets officers down
    bool canStopHeli_ = true;   // may do so again
    double shootTime_ = 0;      // s of game time of the last salvo
};

}  // namespace game
