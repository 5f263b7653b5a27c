#pragma once

#include "people/person.h"

namespace game {

class Run;

/// A zombie that shambles at the player, and moans.
class zombieInput : public person {
public:
    zombieInput() : person({.standsUpTo = 2}) {}

    float targetSpeed = 6;  ///< units/s while the player is far

    void makeRagdoll(bool byBox) override;  ///< is counted too
    void restoreChar() override;            ///< vanishes instead of getting up
    void instantiateParticles();            ///< bursts

    void onEnable() override;
    void onDisable() override;
    void onFrame() override;

private:
    float checkBehaviour(float distance);
    void makeNoise();

    Ref<Run> gameManager_;
    vec3 targetPosition_{0};
    vec3 ownOffset_{0}, offset_{0};  // each of them heads for a place of its own beside the player
    float fall_ = 0;                 // units/s downwards
};

}  // namespace game
