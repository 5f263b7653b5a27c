#include "police/copCharacterInput.h"

namespace game {

void copCharacterInput::makeRagdoll(bool) {
    notBuilt(*this);
}
void copCharacterInput::triggerWater() {
    notBuilt(*this);
}
void copCharacterInput::climbEnded() {
    notBuilt(*this);
}

}  // namespace game
