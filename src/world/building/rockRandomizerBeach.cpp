/*
 * Decides by one draw whether the whole group shows, in 60 of 100 cases, and then lays the stones
 * as a chain, each placed from the one before.
 */
#include "world/building/rockRandomizerBeach.h"

#include "world/building/steps.h"

namespace game {

void rockRandomizerBeach::onEnable() {
    platform::Random& random = engine().tileRandom;
    const bool isPlaced = random.range(0, 100) < 60;
    for (const Ref<SceneObject>& rock : rocks)
        if (rock) rock->setActive(isPlaced);
    if (!isPlaced) return;

    float x = steps(random.range(-2.5f, 2.5f), 0.125f), z = steps(random.range(-2.5f, 2.5f), 0.125f);
    for (size_t k = 0; k < rocks.size(); ++k) {  // each wider and flatter than the one before, and further off
        const float width = steps(random.range(0.5f, 1.5f), 0.25f), moreWidth = random.range(0.5f, 1.0f);
        const float depth = steps(random.range(0.5f, 1.0f), 0.25f), moreDepth = random.range(0.5f, 1.0f);
        // Offsets add up: the first stone stays at the start, the second moves up to 1 unit on
        // each axis, the third up to 2 more.
        x += random.range(-1.0f, 1.0f) * k;
        z += random.range(-1.0f, 1.0f) * k;
        const float height = (2 - static_cast<float>(k)) * 0.25f;
        // Height less half the thickness comes to -0.625 for any k, so centred blocks share one
        // base.
        if (SceneObject* rock = rocks[k])
            rock->setLocal(vec3(x, -0.125f - 0.5f * (1 - height), z), rock->localRotation(),
                           vec3(width + moreWidth * k, height, depth + moreDepth * k));
    }
}

}  // namespace game
