/*
 * Settles a homing rocket's damage and spread when it starts; direct hits and the blast then both
 * work from that one damage figure.
 */
#include "weapons/apacheRocket.h"

#include "weapons/damageable.h"

namespace game {

void apacheRocket::onStart() {
    homingRocket::onStart();
    if (scene().isMatch) damage = isAlienRocket ? 50 : 110;  // whoever fires it
    const bool flies = target && (target->hasTag("helicopter") || target->hasTag("plane"));
    auto& random = engine().random;
    // The spread stays level, up to 4 units along x and z; without a target the rocket counts as
    // fired at a car.
    if (byCop && !flies) accuracyDeviation = vec3(random.range(-4, 4), 0, random.range(-4, 4));
}

void apacheRocket::strike(SceneObject& struck) {
    SceneObject& vehicle = struck.root();
    if (auto* health = vehicle.get<Damageable>()) {
        // With an alien rocket's 50 in a match, a stranger's vehicle takes 100, the player's car
        // 50 and his helicopter 25.
        int amount = damage * 2;
        if (isPlayersVehicle(vehicle)) {
            const bool flies = vehicle.hasTag("helicopter");
            if (!flies) amount = damage;
            if (flies && isAlienRocket) amount = damage / 2;
        }
        damageVehicle(*health, amount);
    }
    if (struck.hasTag("mainCharacter")) hurtWalker(struck);
}

void apacheRocket::explodeRocket() {
    // A copy of the row, whose 500 gives way to this rocket's damage; helicopters still take a
    // twelfth, so 110 becomes 9.
    Blast blast = isAlienRocket ? blasts::alienRocket : blasts::homingRocket;
    blast.damage = damage;
    burst(blast);
}

}  // namespace game
