/*
 * Moves a separate platform along beneath the craft, taking over its x, z and yaw but keeping its
 * own fixed height.
 */
#include "vehicles/hoverCraftFloater.h"

#include "core/run.h"

namespace game {

/// In matches, and where nobody plays, it does without.
void hoverCraftFloater::onStart() {
    if (!floater) return;
    if (scene().isMatch || !find<Run>("gameManager")) return floater->destroy();
    // As a child it would rise and tilt with the craft that it has to carry. Once detached, it
    // must be destroyed separately in onRemove.
    floater->setParent(nullptr);
    floater->setActive(true);
    onFrame();
}

void hoverCraftFloater::onFrame() {
    if (!floater) return;
    const vec3 place = object().position();
    floater->setPose({place.x, floatHeight, place.z}, platform::yawRotation(object().angles().y));
}

void hoverCraftFloater::onRemove() {
    if (floater) floater->destroy();
}

}  // namespace game
