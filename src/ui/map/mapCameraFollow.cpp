#include "ui/map/mapCameraFollow.h"

#include "core/run.h"
#include "platform/render/camera.h"
#include "platform/widgets/canvasGroup.h"

namespace game {

void mapCameraFollow::onLateFrame() {
    constexpr float pause = 0.05f;  // s: the fastest car comes as far as a pixel of the picture
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (player) object().setPosition(player->position() + vec3(0, 50, 0));

    // While the large map shows, the last picture fades.
    const bool isWhole = map->isActive() && map->get<platform::CanvasGroup>()->alpha >= 1;
    const double now = engine().clock.now();
    if (!isWhole || now < nextPicture_) return;
    nextPicture_ = now + pause;
    get<platform::Camera>()->requestPicture();
}

}  // namespace game
