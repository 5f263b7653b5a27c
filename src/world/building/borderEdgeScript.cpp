/*
 * Draws a new length for each strip at every enabling.
 */
#include "world/building/borderEdgeScript.h"

#include "world/building/steps.h"

namespace game {

void borderEdgeScript::onEnable() {
    for (size_t i = 0; i < objectsToSet.size(); ++i) {
        // Drawn even for a missing strip, so the strips after it get the same lengths.
        const float length = steps(engine().tileRandom.range(0.5f, 2.0f), 0.1f);
        if (SceneObject* strip = objectsToSet[i])
            strip->setLocal(vec3(4.0f * i - 2, 0.125f, length - 4), strip->localRotation(), vec3(1, 1, length));
    }
}

}  // namespace game
