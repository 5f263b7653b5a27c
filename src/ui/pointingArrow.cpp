#include "ui/pointingArrow.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/render/camera.h"

namespace game {

namespace {

/// Units that an arrow may go out from there: score and stars lie over the top of the picture and would cover it.
float roomBelowScore(const platform::Camera& camera, const vec3& from, const vec3& way) {
    const SceneObject& eye = camera.object();
    const float edge = camera.nearestEdge(), top = camera.size - 0.65f * edge;
    const float rise = glm::dot(way, eye.up()), aside = std::abs(glm::dot(way, eye.right()));
    if (rise <= 0) return INFINITY;
    const float room = std::max(top - glm::dot(from - eye.position(), eye.up()), 0.0f) / rise;
    const bool passesBeside = aside * room > 0.35f * edge;
    return passesBeside ? INFINITY : room;
}

}  // namespace

float pointingArrow::pointAt(const vec3& player, const vec3& target, const Manner& manner) {
    const vec3 above = player + vec3(0, manner.height, 0);
    object().setPose(above, platform::lookRotation(target - above));
    const float distance = glm::distance(above, target);
    if (!pijlObj || !mainCamera) return distance;

    constexpr float sideways = 0.75f;  // of the way to the edge, which is nearer where the picture is upright
    const float room = std::min(mainCamera->size * std::min(manner.reach, mainCamera->currentAspect() * sideways),
                                roomBelowScore(*mainCamera, above, object().forward()));
    const float halfway = glm::distance(player, target) / 2;
    const float pulse = std::fmod(engine().clock.now(), 0.4) < 0.2 ? 0.5f : -0.5f;
    const float goal = halfway > room ? room : halfway + pulse;
    distanceExtra = platform::lerp(distanceExtra, goal, std::min(5 * engine().clock.frameTime(), 1.0f));
    const vec3 place = pijlObj->localPosition();
    pijlObj->setLocalPosition({place.x, place.y, distanceExtra});
    pijlObj->setLocalScale(vec3(manner.size * mainCamera->nearestEdge() * 0.125f));
    pijlObj->setActive(distance >= arrived);
    return distance;
}

void pointingArrow::hide() {
    if (pijlObj) pijlObj->setActive(false);
}

}  // namespace game
