/*
 * Switches the child parts on at each enabling, looping up to the highest child count met so far.
 */
#include "world/building/resetFence.h"

#include <algorithm>

namespace game {

void resetFence::onEnable() {
    maxChild = std::max(maxChild, static_cast<int>(object().children().size()));
    for (int i = 0; i < maxChild; ++i)
        if (SceneObject* part = object().child(i)) part->setActive(true);
}

}  // namespace game
