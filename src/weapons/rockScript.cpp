/*
 * Bursts at an officer or a vehicle other than the player's and ignores other contacts; failing
 * those, water or the delay ends it.
 */
#include "weapons/rockScript.h"

#include "people/person.h"
#include "platform/physics/physics.h"
#include "weapons/damageable.h"

namespace game {

namespace {
constexpr float burstsAfter = 3;  // s
}

void rockScript::onStart() {
    shot::onStart();
    delay(&rockScript::burstAlone, burstsAfter);
}

void rockScript::onContact(const Contact& contact) {
    SceneObject& struck = contact.otherObject;
    Ref<person> officer = struck.hasTag("policeCharacter") ? struck.get<person>() : nullptr;
    const bool isVehicle = struck.get<Damageable>() && !isPlayersVehicle(struck);
    if (!officer && !isVehicle) return;
    burst(blasts::rock);
    // Checked again through the Ref, in case the blast has removed the officer.
    if (officer) officer->hitByWeapon();
}

}  // namespace game
