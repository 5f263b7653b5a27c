#include "police/copCharacterInput.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void copCharacterInput::makeRagdoll(bool) {}
void copCharacterInput::triggerWater() {}
void copCharacterInput::climbEnded() {}

}  // namespace game
