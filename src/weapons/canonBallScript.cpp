/*
 * Bursts at the first contact or in water, after a direct hit on a "mainCar" vehicle or the
 * walker.
 */
#include "weapons/canonBallScript.h"

#include "platform/physics/physics.h"
#include "weapons/damageable.h"

namespace game {

void canonBallScript::onContact(const Contact& contact) {
    SceneObject& struck = contact.otherObject;
    engine().log.information("hit!");
    auto* health = struck.get<Damageable>();
    if (health && struck.hasTag("mainCar")) damageVehicle(*health, damage);
    if (struck.hasTag("mainCharacter")) hurtWalker(struck);
    blowUp();
}

void canonBallScript::blowUp() {
    Blast blast = blasts::cannonBall;
    // The row itself has a damage of 0 and merely pushes; a tank's shell makes it 200 * 8 = 1600.
    if (byTank) blast.damage = damage * 8;
    burst(blast);
}

}  // namespace game
