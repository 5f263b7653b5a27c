/*
 * Draws a new size and place for each block at every enabling, from the random source for tiles. A
 * missing rock still uses up its draws, so the others get the same numbers with or without it.
 */
#include "world/building/rockRandomizer.h"

#include "world/building/steps.h"

namespace game {

void rockRandomizer::onEnable() {
    platform::Random& random = engine().tileRandom;
    const float reach = is4Sided ? 4.5f : 3.5f;
    for (size_t k = 0; k < rocks.size(); ++k) {
        vec3 place, size;
        if (k < 2) {  // pushed against one side on each axis
            size = vec3(steps(random.range(1.25f, 6.0f), 0.25f), 0.25f, random.range(1.25f, 6.0f));
            auto side = [&](float length) {
                // The draw only picks the side. With reach 3.5 and length 4, high is 1.5, so the
                // slab ends exactly at 3.5 or -3.5.
                const float high = reach - length / 2;
                return random.range(-high, high) < 0 ? -high : high;
            };
            const float x = side(size.x);
            place = vec3(x, 3.125f, side(size.z));
        } else {
            const float height = steps(random.range(2.7f, 3.2f), 0.25f);
            const float width = steps(random.range(1.25f, 3.0f), 0.25f);
            size = vec3(width, 1, steps(random.range(1.25f, 3.0f), 0.25f));
            auto within = [&](float length) {
                // Cutting towards zero can only move a block inwards, so it stays within reach.
                return steps(random.range(length / 2 - reach, reach - length / 2), 0.125f);
            };
            const float x = within(size.x);
            place = vec3(x, height, within(size.z));
        }
        if (SceneObject* rock = rocks[k]) rock->setLocal(place, rock->localRotation(), size);
    }
}

}  // namespace game
