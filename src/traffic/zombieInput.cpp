#include "traffic/zombieInput.h"

namespace game {

void zombieInput::makeRagdoll(bool) {
    notBuilt(*this);
}
void zombieInput::instantiateParticles() {
    notBuilt(*this);
}

}  // namespace game
