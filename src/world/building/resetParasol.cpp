/*
 * Clears linear and angular velocity at each enabling; without a rigid body it does nothing.
 */
#include "world/building/resetParasol.h"

#include "platform/physics/rigidBody.h"

namespace game {

void resetParasol::onEnable() {
    auto* body = get<platform::RigidBody>();
    if (!body) return;
    body->setVelocity(vec3(0));
    body->setAngularVelocity(vec3(0));
}

}  // namespace game
