#include "core/cameraProjectionChange.h"

// Not written yet: these operations do nothing so far.

namespace game {

void cameraProjectionChange::changeView() {}

}  // namespace game
