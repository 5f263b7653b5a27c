#include "core/cameraMovementEffect.h"

// Not written yet: these operations do nothing so far.

namespace game {

void cameraMovementEffect::rotateCamEffect(Colour, std::string, bool, int) {}

}  // namespace game
