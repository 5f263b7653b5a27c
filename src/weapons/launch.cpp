/*
 * Spawns a shot, then turns off collisions between it and the solid colliders of its carrier
 * before giving it speed, so that it can start inside the carrier. Trigger colliders of the
 * carrier keep their pairing.
 */
#include "weapons/launch.h"

#include <glm/geometric.hpp>

#include "platform/physics/physics.h"

namespace game {

SceneObject* launch(Template shot, SceneObject& carrier, const vec3& position, const quat& rotation,
                    const vec3& velocity, const std::function<void(SceneObject&)>& setUp) {
    SceneObject* fired = carrier.scene().spawn(shot, position, rotation, setUp);
    if (!fired) return nullptr;
    for (auto* own : carrier.root().allInChildren<platform::Collider>(true))
        for (auto* flying : fired->allInChildren<platform::Collider>())
            if (!own->isTrigger()) carrier.engine().physics.ignore(*own, *flying);
    if (auto* body = fired->get<platform::RigidBody>()) body->setVelocity(velocity);
    return fired;
}

vec3 speedAlongNose(const SceneObject& carrier) {
    const auto* body = carrier.get<platform::RigidBody>();
    // Takes the length of the velocity without its direction: sliding sideways at 12 units/s still
    // gives 12 forward.
    return body ? carrier.forward() * glm::length(body->velocity()) : vec3(0);
}

}  // namespace game
