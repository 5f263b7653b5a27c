#include "weapons/closestPolice.h"

#include <glm/geometric.hpp>

#include "weapons/damageable.h"

namespace game {

SceneObject* closestPolice(const SceneObject& vehicle, float reach, SceneObject* held) {
    auto distanceTo = [&](const SceneObject& other) {
        const auto* health = other.get<Damageable>();
        const bool isGone = &other == &vehicle || !other.isActive() || (health && health->destroyed);
        return isGone ? reach : glm::distance(other.position(), vehicle.position());
    };
    if (held && held->hasTag("copParent") && distanceTo(*held) < reach) return held;
    SceneObject* closest = nullptr;
    float least = reach;
    for (SceneObject* police : vehicle.scene().allTagged("copParent"))
        if (const float distance = distanceTo(*police); distance < least) {
            closest = police;
            least = distance;
        }
    return closest;
}

}  // namespace game
