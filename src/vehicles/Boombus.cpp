#include "vehicles/Boombus.h"

namespace game {

void Boombus::explodeBus() {
    notBuilt(*this);
}

}  // namespace game
