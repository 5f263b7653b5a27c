/*
 * Plays one series of flashes per call of flasher, which afterwards books its own next call if
 * eventActive still holds. A series lasts less than the shortest gap of 2 s, so two do not
 * overlap.
 */
#include "world/building/zombieBuilding.h"

namespace game {

void zombieBuilding::flasher() {
    run(flashColor());
    if (eventActive) delay(&zombieBuilding::flasher, engine().random.range(2.0f, 8.0f));
}

/// A long flash, then some short ones.
Routine zombieBuilding::flashColor() {
    auto& random = engine().random;
    const int shortOnes = random.range(1, 5);
    for (int flash = 0; flash <= shortOnes && activeBuildingColorObject; ++flash) {
        activeBuildingColorObject->setActive(true);
        co_await seconds(flash == 0 ? 0.2f : random.range(0.05f, 0.15f));
        activeBuildingColorObject->setActive(false);
        co_await seconds(0.1f);
    }
}

}  // namespace game
