/*
 * Pulls bodies towards its middle in each physics step, in one of two ways. The plain hole pulls
 * whatever has a body and ends by a timer. The alien one has no timer: it looks up what the player
 * controls, pulls at that alone, and ends in a blast once he is close and above.
 */
#include "weapons/blackHoleScript.h"

#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/physics.h"
#include "weapons/blast.h"

namespace game {

namespace {
constexpr float lasts = 2;           // s
constexpr float burstsWithin = 3;    // units
constexpr float explosionStays = 5;  // s
constexpr float longestVehicle = 8;  // units from its middle to its ends
}  // namespace

void blackHoleScript::onStart() {
    if (!isAlien) delay(&blackHoleScript::destroyObj, lasts);
}

void blackHoleScript::onPhysicsStep() {
    isAlien ? waitForPlayer() : pull(nullptr);
}

/// `only`: nothing else is pulled.
void blackHoleScript::pull(const SceneObject* only) {
    const vec3 middle = object().position();
    for (platform::Collider* collider : engine().physics.overlapSphere(middle, pullRadius, platform::allLayers)) {
        SceneObject& near = collider->object();
        auto* body = near.get<platform::RigidBody>();
        // The maker is compared with the very object that holds the collider, the player with its
        // root, so loose parts below him are pulled too.
        if (!body || &near == shotBy || (only && &near.root() != only)) continue;
        const vec3 way = platform::normalized(middle - near.position());
        // Grows with the mass, so heavy and light things are drawn alike: 2000 kg gets twice
        // pullForce, 500 kg half.
        body->addForce(way * pullForce * platform::Clock::physicsStep * (body->mass() / 1000));
    }
}

void blackHoleScript::waitForPlayer() {
    auto* manager = find<Run>("gameManager");
    const SceneObject* player = manager ? manager->controlled() : nullptr;
    if (!player) return;
    const vec3 middle = object().position(), place = player->position();
    // Spares the physics query while he is far off. The margin is there because a long vehicle's
    // end can be inside while its middle is not: a radius of 2 lets him through from 10 units.
    if (glm::distance(place, middle) > pullRadius + longestVehicle) return;
    pull(player);
    if (glm::distance(place, middle) >= burstsWithin || place.y <= middle.y) return;
    if (SceneObject* explosion = scene().spawn(expParticles, middle)) explosion->destroyAfter(explosionStays);
    // Switched off before the blast, or the next physics step could burst it again.
    object().setActive(false);
    explode(scene(), middle, blasts::alienHole);
}

}  // namespace game
