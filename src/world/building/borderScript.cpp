/*
 * At each enabling the mud shows in half the cases, at a random offset.
 */
#include "world/building/borderScript.h"

namespace game {

void borderScript::onEnable() {
    if (!particleMud) return;
    platform::Random& random = engine().tileRandom;
    const bool boils = random.range(0, 100) > 49;
    particleMud->setActive(boils);
    if (!boils) return;
    // Whole units from -4 to 3, as the upper bound is left out.
    const int x = random.range(-4, 4), z = random.range(-4, 4);
    particleMud->setLocalPosition(vec3(x, 0, z));
}

}  // namespace game
