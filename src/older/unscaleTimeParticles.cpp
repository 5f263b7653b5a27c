/*
 * Advances the particle effect by real frame time while the clock's scale is below 0.01, and
 * copies the parent's local scale.
 */
#include "older/unscaleTimeParticles.h"

#include "platform/render/particleSystem.h"

namespace game {

void unscaleTimeParticles::onFrame() {
    const platform::Clock& clock = engine().clock;
    auto* effect = get<platform::ParticleSystem>();
    if (clock.scale() >= 0.01f || !effect) return;
    effect->advance(clock.realFrameTime(), true);
    if (const SceneObject* parent = object().parent()) object().setLocalScale(parent->localScale());
}

}  // namespace game
