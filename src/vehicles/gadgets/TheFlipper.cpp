/*
 * Throws a police or traffic car over when it touches the shovel, provided the player drives the
 * carrier. The trigger raises the shovel to 50 degrees at once, and the frames let it sink.
 */
#include "vehicles/gadgets/TheFlipper.h"

#include "platform/physics/rigidBody.h"
#include "services/sounds.h"

namespace game {

void TheFlipper::onTrigger(Collider& other) {
    platform::RigidBody* body = other.body();
    const bool isPrey = other.object().hasTag("cop") || other.object().hasTag("traffic");
    if (!canFlip_ || !isPrey || !body || !helpsPlayer()) return;
    canFlip_ = false;
    swing_ = 50;
    body->setKinematic(false);  // it may have been parked
    body->addExplosionForce(600000, other.object().position() - vec3(0, 1, 0), 10, 3);
    playSoundAt(object(), "booster");
    delay(&TheFlipper::enableFlip, 0.5f);
}

void TheFlipper::onFrame() {
    if (swing_ == 0) return;
    // 50 degrees take about 0.42 s, so it is down before the 0.5 s lock ends.
    constexpr float sinks = 120;  // degrees/s
    swing_ = platform::moveTowards(swing_, 0, sinks * engine().clock.frameTime());
    object().setLocalRotation(platform::rotationOf(-swing_, 0));
}

}  // namespace game
