/*
 * Steers in physics steps: each one asks aim() for a point, turns the nose there, pushes along the
 * nose and checks the fuse. aim() also stores the target's place, which the course check reads, so
 * it has to run first. A contact or the end of the fuse leaves the explosion to the derived class.
 */
#include "weapons/homingRocket.h"

#include <glm/geometric.hpp>

#include "platform/physics/physics.h"

namespace game {

namespace {
constexpr float thrust = 40, boost = 250;
constexpr float onCourse = 0.9659f;  // cosine of 15 degrees
constexpr float fuse = 2;            // s
}  // namespace

void homingRocket::onStart() {
    shot::onStart();
    startTime_ = engine().clock.now();
    lastPosition_ = object().position();
}

/// Where the target will be when the rocket is there; straight ahead without one.
vec3 homingRocket::aim() {
    auto* body = get<platform::RigidBody>();
    if (target) {
        const vec3 place = target->position() + accuracyDeviation;
        // Movement of the target since the last step, times the rocket's speed, times a half: 0.2
        // units at speed 30 lead by 3. The first call has no earlier place, so it leads by
        // nothing.
        const vec3 lead = hasAim_ ? (place - targetLastPosition_) * glm::length(body->velocity()) * 0.5f : vec3(0);
        targetLastPosition_ = place;
        hasAim_ = true;
        return place + lead;
    }
    return hasAim_ ? targetLastPosition_ : object().position() + object().forward();
}

void homingRocket::onPhysicsStep() {
    auto* body = get<platform::RigidBody>();
    const vec3 place = object().position(), way = platform::normalized(aim() - place);
    if (way != vec3(0)) object().setRotation(platform::lookRotation(way));
    const vec3 travelled = platform::normalized(place - lastPosition_);
    lastPosition_ = place;
    if (hasAim_ && glm::dot(travelled, platform::normalized(targetLastPosition_ - place)) > onCourse)
        continueFast = true;
    body->addForce(object().forward() * (continueFast ? thrust + boost : thrust));
    if (engine().clock.now() - startTime_ >= fuse) explodeRocket();
}

void homingRocket::onContact(const Contact& contact) {
    if (contact.otherObject.hasTag("rocket")) return engine().physics.ignore(contact.own, contact.other);
    strike(contact.otherObject);
    explodeRocket();
}

}  // namespace game
