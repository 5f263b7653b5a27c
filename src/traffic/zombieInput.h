#pragma once

#include "people/person.h"

namespace game {

/// A zombie that walks at the player.
class zombieInput : public person {
public:
    zombieInput() : person({.standsUpTo = 2}) {}

    void makeRagdoll(bool byBox) override;  ///< is counted too
    void restoreChar() override;            ///< vanishes instead of getting up
    void instantiateParticles();            ///< bursts
};

}  // namespace game
