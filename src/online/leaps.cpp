/*
 * Measures how far a claimed position lies from the expected one, and asks the allowance for
 * whatever exceeds `free`.
 */
#include "online/leaps.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "world/Grid.h"

namespace game {

bool leaps::allow(const Scene& scene, const vec3& expected, const vec3& there, double free) {
    const auto* world = scene.find<Grid>("gridManager");
    const float off = world ? world->wayBetween(expected, there) : glm::distance(expected, there);
    return left_.take(std::max(off - free, 0.0), scene.engine().network.rooms.now());
}

}  // namespace game
