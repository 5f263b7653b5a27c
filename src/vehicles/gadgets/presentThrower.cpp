/*
 * Throws a present up, back and to a random side, again and again at random intervals.
 */
#include "vehicles/gadgets/presentThrower.h"

#include "platform/render/meshRenderer.h"

namespace game {

void presentThrower::onEnable() {
    cancelDelayed();
    delay(&presentThrower::throwPresent, engine().random.range(0.5f, 2.0f));
}

void presentThrower::throwPresent() {
    auto& random = engine().random;
    // Booked before the checks, so a thrower that may not work yet keeps asking.
    delay(&presentThrower::throwPresent, oilTruck ? random.range(2.0f, 3.0f) : random.range(0.5f, 2.0f));
    if (!canThowPresent || isRunOver() || !isUnderWay()) return;
    // Seen from the vehicle, as throwOut adds the carrier's own velocity.
    const vec3 way = object().up() * upSpeed - object().forward() * backSpeed +
                     object().right() * random.range(-sideSpeed, sideSpeed);
    SceneObject* present = throwOut(presentPrefab, object().position(), way, "clownWoosh");
    auto* look = present ? present->getInChildren<platform::MeshRenderer>() : nullptr;
    if (look && !presentColors.empty())
        look->material().colour = presentColors[random.range(0, static_cast<int>(presentColors.size()))];
}

}  // namespace game
