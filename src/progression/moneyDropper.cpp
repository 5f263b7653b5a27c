#include "progression/moneyDropper.h"

// Not written yet: these operations do nothing so far.

namespace game {

void moneyDropper::dropMoney() {}
void moneyDropper::stopDrop() {}

}  // namespace game
