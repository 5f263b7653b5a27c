/*
 * Finds the ground under a place with a ray, then makes sure that two small spheres above it touch
 * nothing foreign.
 */
#include "police/footing.h"

#include "core/layers.h"
#include "platform/physics/physics.h"

namespace game {

std::optional<vec3> footingAt(SceneObject& vehicle, const vec3& place) {
    constexpr float step = 0.6f, height = 1.2f, width = 0.3f;  // units
    constexpr platform::LayerMask solid = platform::seenLayers & ~platform::layerBit(carSelect);
    const platform::Physics& physics = vehicle.engine().physics;
    const vec3 up(0, 1, 0);
    const auto ground =
        physics.raycast(place + up * step, -up, 2 * step, solid, platform::Triggers::seen, &vehicle.root());
    if (!ground || ground.hasTag("water")) return {};
    // Spheres at 0.48 and 0.96 cover heights from 0.18 to 1.26; starting above 0 keeps flat ground
    // from counting as an obstacle.
    for (const float part : {0.4f, 0.8f})
        for (const Collider* other : physics.overlapSphere(ground.point + up * height * part, width, solid))
            if (&other->object().root() != &vehicle.root()) return {};
    return ground.point;
}

}  // namespace game
