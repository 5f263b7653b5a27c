/*
 * Draws a number at each enabling, shows that many containers from the front of the list and hides
 * the others.
 */
#include "world/building/setupContainerShip.h"

namespace game {

void setupContainerShip::onEnable() {
    const int loaded = engine().tileRandom.range(0, static_cast<int>(containers.size()));
    for (size_t i = 0; i < containers.size(); ++i)
        if (containers[i]) containers[i]->setActive(static_cast<int>(i) < loaded);
}

}  // namespace game
