#include "police/driveCopCar.h"

namespace game {

void driveCopCar::onFrame() {
    notBuilt(*this);
}

}  // namespace game
