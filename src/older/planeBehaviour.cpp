#include "older/planeBehaviour.h"

#include "core/run.h"

namespace game {

void planeBehaviour::onFrame() {
    if (!isGone()) releaseWhenLeft();
}

/// Without a player it circles over the middle of the world.
void planeBehaviour::onPhysicsStep() {
    if (isGone() || disableMovement) return;
    const SceneObject* player = manager() ? manager()->controlled() : nullptr;
    flyTo(player ? player->position() : vec3(0));
}

}  // namespace game
