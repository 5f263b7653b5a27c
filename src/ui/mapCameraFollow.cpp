#include "ui/mapCameraFollow.h"

// Not written yet: these operations do nothing so far.

namespace game {

void mapCameraFollow::onFrame() {}

}  // namespace game
