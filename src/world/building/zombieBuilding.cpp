#include "world/building/zombieBuilding.h"

namespace game {

void zombieBuilding::flasher() {
    if (!eventActive) return;
    run(flashColor());
    delay(&zombieBuilding::flasher, engine().random.range(2.0f, 6.0f));
}

Routine zombieBuilding::flashColor() {
    auto& random = engine().random;
    for (int flashes = random.range(2, 6); flashes > 0 && activeBuildingColorObject; --flashes) {
        activeBuildingColorObject->setActive(true);
        co_await seconds(random.range(0.05f, 0.2f));
        activeBuildingColorObject->setActive(false);
        co_await seconds(0.1f);
    }
}

}  // namespace game
