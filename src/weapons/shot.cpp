/*
 * Gives projectiles a common ending: burst notes the place, lets vanish drop the trail and destroy
 * the object, then shows the explosion and sets off the blast. The run found at the start tells
 * which vehicle is the player's; without it none is, and no hearts are lost.
 */
#include "weapons/shot.h"

#include "core/run.h"
#include "platform/network/networkView.h"
#include "platform/render/particleSystem.h"
#include "weapons/damageable.h"

namespace game {

namespace {
constexpr float trailStays = 2;      // s
constexpr float explosionStays = 5;  // s
}  // namespace

// Overrides have to call this, or the player's vehicle is not recognised.
void shot::onStart() {
    gameManager = find<Run>("gameManager");
}

bool shot::isPlayersVehicle(const SceneObject& struck) const {
    return gameManager && gameManager->controlled() == &struck;
}

void shot::damageVehicle(Damageable& health, int amount) {
    if (isPlayersVehicle(health.object())) engine().device.haptic(platform::Haptic::heavy);
    health.doDamage(amount);
}

void shot::hurtWalker(const SceneObject& character) {
    if (gameManager && platform::isMine(character)) gameManager->removeHearth(false, true);
}

void shot::burst(const Blast& blast) {
    const vec3 place = object().position();
    vanish();  // first, so that it is not struck by its own blast
    if (SceneObject* explosion = scene().spawn(explosionParticles, place)) explosion->destroyAfter(explosionStays);
    explode(scene(), place, blast);
}

void shot::dropTrail() {
    if (!particles) return;
    // Detached first, or it would be destroyed along with the shot.
    particles->setParent(nullptr);
    if (auto* trail = particles->get<platform::ParticleSystem>()) trail->stop();
    particles->destroyAfter(trailStays);
}

void shot::vanish() {
    dropTrail();
    object().destroy();
}

}  // namespace game
