/*
 * Sorts what enters the trigger into vehicles and people, and ignores the rest. The mine then
 * switches itself off, shows its explosion and goes one of two ways: a vehicle sets off a blast
 * around the place, a person is struck alone.
 */
#include "weapons/mineTrigger.h"

#include "core/deeds.h"
#include "core/run.h"
#include "people/characterTable.h"
#include "people/person.h"
#include "platform/network/networkView.h"
#include "platform/physics/physics.h"
#include "weapons/blast.h"
#include "weapons/damageable.h"

namespace game {

namespace {
constexpr float explosionStays = 5;  // s
constexpr float throwForce = 12000;
}  // namespace

void mineTrigger::onTrigger(platform::Collider& other) {
    SceneObject& victim = other.bodyObject();
    // Trigger colliders of a vehicle don't count, only its solid ones.
    const bool isVehicle = victim.get<Damageable>() && !other.isTrigger();
    const bool isPerson = victim.hasTag("mainCharacter") || victim.hasTag("policeCharacter");
    if (!isVehicle && !isPerson) return;
    const auto* run = find<Run>("gameManager");
    // Returns before the switching off, so the drop stays active for the next vehicle.
    if (byOil && run && run->controlled() == &victim) return;
    const vec3 place = object().position();
    object().setActive(false);
    if (SceneObject* explosion = scene().spawn(explosionParticles, place)) explosion->destroyAfter(explosionStays);
    if (isPerson) return strike(victim);
    Blast blast = blasts::mine;
    blast.damage = damage;
    if (byOil) {
        blast.notPushed |= spared::driver;
        blast.notDamaged |= spared::driver;
    }
    explode(scene(), place, blast);
}

void mineTrigger::countMine() {
    tellDeed(scene(), mainQuests::theDefuser);
}

void mineTrigger::strike(SceneObject& character) {
    const bool isPlayer = character.hasTag("mainCharacter");
    // Such a character is neither thrown nor loses a heart; the explosion has been shown by now,
    // and the deed is told instead.
    if (isPlayer && chosenCan(engine(), knacks::defuses)) return countMine();
    if (auto* walker = character.get<person>()) {
        walker->impactForce = (vec3(0, 1, 0) + character.forward()) * throwForce;
        walker->hitByWeapon();
    }
    auto* manager = isPlayer && platform::isMine(character) ? find<Run>("gameManager") : nullptr;
    if (manager) manager->removeHearth(false, true);
}

}  // namespace game
