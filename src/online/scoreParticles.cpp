/*
 * Keeps a particle system on whatever the player controls, and lights it in a colour chosen by
 * rank.
 */
#include "online/scoreParticles.h"

#include "core/run.h"
#include "platform/render/particleSystem.h"

namespace game {

void scoreParticles::enableParticlesMP(bool enable, int scoreRank) {
    sparks->emitting = enable;
    // at() throws on a rank beyond the list.
    if (enable) sparks->startColour = particlesColor.at(scoreRank);
}

/// He changes vehicles, and sometimes walks.
void scoreParticles::onFrame() {
    const SceneObject* player = get<Run>()->controlled();
    if (player) sparks->object().setPose(player->position(), player->rotation() * platform::rotationOf(-90, 0));
}

}  // namespace game
