#include "core/pool.h"

namespace game {

SceneObject* firstFree(const Pool& pool) {
    for (SceneObject* one : pool)
        if (one && !one->isActive()) return one;
    return nullptr;
}

SceneObject* anyFree(const Pool& pool, platform::Random& random) {
    const int count = static_cast<int>(pool.size()), start = random.range(0, count - 1);
    for (int i = 0; i < count; ++i) {
        SceneObject* one = pool[(start + i) % count];
        if (one && !one->isActive()) return one;
    }
    return nullptr;
}

}  // namespace game
