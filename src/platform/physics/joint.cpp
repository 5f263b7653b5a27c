/*
 * Keeps the joint in its physics world from onEnable() to onDisable(); the constructor only stores
 * the settings and adds nothing to the world.
 */
#include "platform/physics/joint.h"

#include "platform/physics/physicsWorld.h"

namespace platform {

Joint::Joint(RigidBody& holder, const vec3& anchor, const vec3& axis, float swing, float twist)
    : holder_(holder), anchor_(anchor), axis_(axis), swing_(swing), twist_(twist) {}
Joint::~Joint() = default;

void Joint::onEnable() {
    worldOf(*this).add(*this);
}
void Joint::onDisable() {
    worldOf(*this).remove(*this);
}

}  // namespace platform
