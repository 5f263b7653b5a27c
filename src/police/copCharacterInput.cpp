#include "police/copCharacterInput.h"

namespace game {

void copCharacterInput::makeRagdoll(bool byBox) {
    if (isRocketMan) return;
    isShooting = false;
    person::makeRagdoll(byBox);
}

void copCharacterInput::correctPosition() {
    notBuilt(*this);
}

}  // namespace game
