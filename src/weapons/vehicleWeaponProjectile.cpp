/*
 * Ends the rocket in one of two ways. Close to a UFO, the physics step hides it and runs a routine
 * that brings down UFOs in a chain. Otherwise a hit or the fuse spawns the pulling hole, and the
 * blast follows 1.5 s later. Both ways hide the object instead of destroying it at once, because
 * the routine and the delayed call belong to it.
 */
#include "weapons/vehicleWeaponProjectile.h"

#include <glm/geometric.hpp>

#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "services/sounds.h"
#include "weapons/blackHoleScript.h"
#include "weapons/damageable.h"

namespace game {

namespace {
constexpr float pullsFor = 1.5f;                // s
constexpr float ufoNear = 2.5f, ufoChain = 10;  // units
}  // namespace

void vehicleWeaponProjectile::onPhysicsStep() {
    const bool isAtUfo =
        target && target->hasTag("ufo") && glm::distance(target->position(), object().position()) < ufoNear;
    if (!isAtUfo) return homingRocket::onPhysicsStep();
    hide();
    run(ufoExplode());
}

void vehicleWeaponProjectile::strike(SceneObject& struck) {
    auto* health = struck.root().get<Damageable>();
    // The direct hit is for roots with this tag; other vehicles are left to the blast.
    if (health && struck.root().hasTag("mainCar")) damageVehicle(*health, damage);
    if (struck.hasTag("mainCharacter")) hurtWalker(struck);
}

/// It flies no more, but has still something to do.
void vehicleWeaponProjectile::hide() {
    // Without this the physics steps would go on and begin the ending again.
    switchOn(false);
    dropTrail();
    for (auto* part : object().allInChildren<platform::MeshRenderer>()) part->switchOn(false);
    auto* body = get<platform::RigidBody>();
    body->setDetectsCollisions(false);
    body->setKinematic(true);
}

void vehicleWeaponProjectile::explodeRocket() {
    hide();
    if (SceneObject* spot = scene().spawn(hole, object().position()))
        if (auto* pull = spot->get<blackHoleScript>()) pull->shotBy = shotBy;
    delay(&vehicleWeaponProjectile::explosionForce, pullsFor);
}

void vehicleWeaponProjectile::explosionForce() {
    Blast blast = blasts::turretRocket;
    blast.damage = damage;
    burst(blast);
}

/// Up to four, one after the other.
Routine vehicleWeaponProjectile::ufoExplode() {
    vec3 place = object().position();
    for (int i = 0; i < 4; ++i) {
        SceneObject* ufo = FindClosestUfo(place);
        // Measured from the UFO just shot down: with 8 units between neighbours in a row, the
        // third is reached although it is 16 from the first.
        if (!ufo) continue;
        place = ufo->position();
        ufo->call("shootDownUfo");
        if (SceneObject* warp = scene().spawn(explosionParticlesUFO, place)) warp->destroyAfter(3);
        playSound(scene(), "spaceWarp");
        co_await seconds(0.2f);
    }
    object().destroy();
}

SceneObject* vehicleWeaponProjectile::FindClosestUfo(const vec3& position) const {
    SceneObject* closest = nullptr;
    float least = ufoChain;
    // A UFO at distance 0 is passed over, since the last one shot down may still be at the place
    // where the search starts.
    for (SceneObject* ufo : scene().allTagged("ufo"))
        if (const float distance = glm::distance(ufo->position(), position); distance > 0 && distance < least) {
            closest = ufo;
            least = distance;
        }
    return closest;
}

}  // namespace game
