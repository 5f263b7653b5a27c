/*
 * Pushes the rocket along its -z and sets its spin in each physics step, until a contact or the
 * fuse ends it with the same blast.
 */
#include "weapons/legRocket.h"

#include "platform/physics/physics.h"
#include "weapons/damageable.h"

namespace game {

void legRocket::onStart() {
    shot::onStart();
    // About half of them turn at rate -1; the others keep their set rate.
    if (engine().random.range(0, 100) < 50) rocketRotation = -1;
    constexpr float fuse = 5;  // s; some would never come down
    delay(&legRocket::explodeAlone, fuse);
}

void legRocket::onPhysicsStep() {
    auto* body = get<platform::RigidBody>();
    if (!body) return;
    // Multiplied by the mass, so that the acceleration is the same for light and heavy rockets.
    body->addForce(-object().forward() * rocketForce * body->mass());
    body->setAngularVelocity(object().right() * (rocketForce * rocketRotation / 30));
}

void legRocket::onContact(const Contact& contact) {
    SceneObject& struck = contact.otherObject.root();
    auto* health = struck.get<Damageable>();
    if (health && !isPlayersVehicle(struck)) health->doDamage(damage * 2);
    burst(blasts::spinningRocket);
}

}  // namespace game
