#pragma once

#include "people/person.h"

namespace game {

/// A zombie that walks at the player.
class zombieInput : public person {
public:
    zombieInput() : person(2) {}

    void makeRagdoll(bool byBox) override;  ///< is counted too, and gone after a second
    void instantiateParticles();            ///< bursts
};

}  // namespace game
