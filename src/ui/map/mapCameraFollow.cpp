#include "ui/map/mapCameraFollow.h"

#include "run/gameManager.h"

namespace game {

void mapCameraFollow::onFrame() {
    const auto* run = find<gameManager>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (player) object().setPosition(player->position() + vec3(0, 50, 0));
}

}  // namespace game
