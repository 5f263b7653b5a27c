/*
 * Places its own object above the player, facing the target, and slides the visible child along
 * the local z axis. So only one distance needs smoothing, while the direction follows at once.
 */
#include "ui/pointingArrow.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/render/camera.h"

namespace game {

float pointingArrow::pointAt(const vec3& player, const vec3& target, const Manner& manner) {
    const vec3 above = player + vec3(0, manner.height, 0);
    object().setPose(above, platform::lookRotation(target - above));
    const float distance = glm::distance(above, target);
    // Callers still get the distance they decide by when there is nothing to draw.
    if (!pijlObj || !mainCamera) return distance;

    constexpr float sideways = 0.75f;  // of the way to the edge, which is nearer where the picture is upright
    const float room = mainCamera->size * std::min(manner.reach, mainCamera->currentAspect() * sideways);
    const float halfway = glm::distance(player, target) / 2;
    // Jumps half a unit out and back every 0.2 s, except when held at the edge.
    const float pulse = std::fmod(engine().clock.now(), 0.4) < 0.2 ? 0.5f : -0.5f;
    const float goal = halfway > room ? room : halfway + pulse;
    distanceExtra_ = platform::lerp(distanceExtra_, goal, std::min(5 * engine().clock.frameTime(), 1.0f));
    const vec3 place = pijlObj->localPosition();
    pijlObj->setLocalPosition({place.x, place.y, distanceExtra_});
    pijlObj->setLocalScale(vec3(manner.size * mainCamera->nearestEdge() * 0.125f));
    // This may switch the arrow on again, so a caller that wants it hidden calls hide()
    // afterwards.
    pijlObj->setActive(distance >= arrived);
    return distance;
}

void pointingArrow::hide() {
    if (pijlObj) pijlObj->setActive(false);
}

}  // namespace game
