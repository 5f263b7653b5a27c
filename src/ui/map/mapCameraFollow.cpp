#include "ui/map/mapCameraFollow.h"

#include "core/run.h"

namespace game {

void mapCameraFollow::onFrame() {
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (player) object().setPosition(player->position() + vec3(0, 50, 0));
}

}  // namespace game
