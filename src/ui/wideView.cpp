/*
 * Fits the camera to `room` in each late frame, for either kind of projection.
 */
#include "ui/wideView.h"

#include <cmath>

#include "platform/render/camera.h"

namespace game {

void wideView::onLateFrame() {
    auto* camera = get<platform::Camera>();
    if (!camera) return;
    // At aspect 0.5, a room of 4 by 4 needs height 8.
    const float height = std::max(room.y, room.x / camera->currentAspect());
    camera->size = height / 2;
    camera->fieldOfView = glm::degrees(2 * std::atan(height / 2 / distance));
}

}  // namespace game
