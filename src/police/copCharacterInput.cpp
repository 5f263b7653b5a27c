#include "police/copCharacterInput.h"

namespace game {

void copCharacterInput::makeRagdoll(bool byBox) {
    if (isRocketMan) return;
    isShooting = false;
    person::makeRagdoll(byBox);
}

}  // namespace game
