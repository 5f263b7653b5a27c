#include "traffic/peasantInput.h"

namespace game {

void peasantInput::aboutToGetHit(const vec3&, float, int) {
    notBuilt(*this);
}
void peasantInput::triggerWater() {
    notBuilt(*this);
}

}  // namespace game
