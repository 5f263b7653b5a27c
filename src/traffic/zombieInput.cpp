#include "traffic/zombieInput.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void zombieInput::makeRagdoll(bool) {}
void zombieInput::instantiateParticles() {}

}  // namespace game
