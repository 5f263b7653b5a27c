/*
 * Finds switched-off objects in a pool and switches distant ones off again. The active flag alone
 * records who is out: neither finder sets it, so a second call may return the same object until
 * the caller switches it on.
 */
#include "core/pool.h"

#include <glm/geometric.hpp>

namespace game {

SceneObject* firstFree(const Pool& pool) {
    for (SceneObject* one : pool)
        if (one && !one->isActive()) return one;
    return nullptr;
}

SceneObject* anyFree(const Pool& pool, platform::Random& random) {
    const int count = static_cast<int>(pool.size()), start = random.range(0, count - 1);
    for (int i = 0; i < count; ++i) {
        // The index wraps: of 5 entries, a start at 3 looks at 3, 4, 0, 1, 2.
        SceneObject* one = pool[(start + i) % count];
        if (one && !one->isActive()) return one;
    }
    return nullptr;
}

void takeBack(const Pool& pool, const vec3& place, float beyond) {
    for (SceneObject* one : pool)
        if (one && one->isActive() && glm::distance(one->position(), place) > beyond) one->setActive(false);
}

}  // namespace game
