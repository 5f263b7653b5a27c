#include "traffic/peasantInput.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void peasantInput::aboutToGetHit(const vec3&, float, int) {}
void peasantInput::makeRagdoll(bool) {}
void peasantInput::triggerWater() {}

}  // namespace game
