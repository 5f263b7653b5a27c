#include "police/copCharacterInput.h"

namespace game {

void copCharacterInput::makeRagdoll(bool byBox) {
    if (isRocketMan) return;
    isShooting = false;
    person::makeRagdoll(byBox);
}
void copCharacterInput::triggerWater() {
    notBuilt(*this);
}
void copCharacterInput::climbEnded() {
    notBuilt(*this);
}

}  // namespace game
