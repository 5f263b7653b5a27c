/*
 * Flies a bullet until it hits something or its time is up. People are found by a ray ahead of
 * each physics step, the rest by contact, and both ways end in strike(), which decides who is hurt
 * and then removes the bullet.
 */
#include "weapons/bulletScript.h"

#include <glm/geometric.hpp>

#include "core/layers.h"
#include "core/match.h"
#include "core/onlinePart.h"
#include "platform/physics/physics.h"
#include "platform/physics/rigidBody.h"
#include "services/sounds.h"
#include "weapons/damageable.h"

namespace game {

namespace {
constexpr float fliesFor = 2;      // s
constexpr int damageToYachts = 5;  // whoever shoots
}  // namespace

void bulletScript::onEnable() {
    playSoundAt(object(), isAlienBullet ? "alienBullet" : "bullet");
    delay(&bulletScript::destroyAfterTime, fliesFor);
}

/// From one step to the next it flies farther than somebody is thick, and would fly through him.
void bulletScript::onPhysicsStep() {
    const auto* body = get<platform::RigidBody>();
    const vec3 way = body->velocity() * platform::Clock::physicsStep;
    constexpr platform::LayerMask people = platform::layerBit(character) | platform::layerBit(swimming);
    // The ray is as long as the way of one step, so no gap is left between steps; the bullet
    // itself is left out, or it could meet its own collider.
    const auto met = engine().physics.raycast(object().position(), platform::normalized(way), glm::length(way), people,
                                              platform::Triggers::hidden, &object());
    if (met && met.object()->hasTag("mainCharacter")) strike(*met.object());
}

void bulletScript::onContact(const Contact& contact) {
    strike(contact.otherObject);
}

void bulletScript::strike(SceneObject& struck) {
    auto* health = struck.get<Damageable>();
    const bool isYacht = struck.hasTag("yacht");
    // A bullet not fired by the player harms his vehicle and yachts; other vehicles merely stop
    // it.
    if (health && (isYacht || byMain || isPlayersVehicle(struck))) {
        health->doDamage(isYacht ? damageToYachts : damage);
        playSoundAt(object(), "bulletImpact");
    }
    const auto* match = onlinePart<Match>(scene());
    // In a match, whoever is not wanted at the moment plays the police, and bullets do not hurt
    // him on foot.
    const bool isPolice = scene().isMatch && match && !match->isCurrentlyWanted();
    if (struck.hasTag("mainCharacter") && !isPolice) hurtWalker(struck);
    // Also after a hit that did no harm, so a bullet never strikes on through a wall.
    vanish();
}

}  // namespace game
