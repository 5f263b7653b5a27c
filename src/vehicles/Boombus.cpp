#include "vehicles/Boombus.h"

// Not written yet: these operations do nothing so far.

namespace game {

void Boombus::explodeBus() {}

}  // namespace game
