/*
 * Walks the police-tagged objects once and shrinks the reach to each nearer one found, so with
 * none in range the answer is null.
 */
#include "weapons/closestPolice.h"

#include <glm/geometric.hpp>

namespace game {

SceneObject* closestPolice(const SceneObject& vehicle, float reach) {
    SceneObject* closest = nullptr;
    for (SceneObject* police : vehicle.scene().allTagged("copParent")) {
        const float distance = glm::distance(police->position(), vehicle.position());
        if (police == &vehicle || distance >= reach) continue;
        closest = police;
        reach = distance;
    }
    return closest;
}

}  // namespace game
