#include "people/animatorScript.h"

#include "core/deeds.h"
#include "core/match.h"
#include "core/onlinePart.h"
#include "platform/audio/audioSource.h"
#include "platform/physics/physics.h"
#include "platform/render/particleSystem.h"
#include "platform/store/store.h"
#include "world/building/ColorHolder.h"

namespace game {

animatorScript::animatorScript() {
    offer("footStepParticle", &animatorScript::footStepParticle);
    offer("playSound", &animatorScript::playSound);
    offer("shootMP", &animatorScript::shootMP);
}

/// Soft ground keeps a print, and each kind has its sound.
void animatorScript::footStepParticle(int foot) {
    const ColorHolder* ground = groundBelow();
    const bool isSoft = ground && (ground->isGrass || ground->isGravel || ground->isBeach);
    auto* prints = get<platform::ParticleSystem>();
    const SceneObject* leg = object().findNamed(foot == 0 ? "shinL" : "shinR");
    if (isSoft && prints && leg) {
        const vec3 place(leg->position().x, object().position().y + 0.03f, leg->position().z);
        prints->emitAt(place, {-90, object().angles().y, 0}, vec4(1));
    }
    if (!canPlayAudio) return;
    if (sourceAudio)
        sourceAudio->clip = engine().audio.clip(!isSoft ? "concrete1" : ground->isGrass ? "grass" : "sand");
    playSound("footstep");
}

const ColorHolder* animatorScript::groundBelow() const {
    const auto hit = engine().physics.raycast(object().position() + vec3(0, 0.3f, 0), {0, -1, 0}, 2,
                                              platform::seenLayers, platform::Triggers::hidden, &object().root());
    return hit ? hit.collider->object().get<ColorHolder>() : nullptr;
}

void animatorScript::playSound(std::string type) {
    if (royaleNotMine || !canPlayAudio) return;
    if (type == "water") {
        if (sourceAudio) sourceAudio->clip = engine().audio.clip("swim");
        countStroke();
    }
    if (!sourceAudio || !sourceAudio->clip) return;
    sourceAudio->pitch = engine().random.range(0.95f, 1.05f);
    sourceAudio->play();
}

void animatorScript::countStroke() {
    tellDeed(scene(), mainQuests::swimSwimSwim);
    tellProgress(scene(), sideQuests::swimmingStrokes, 1);
}

void animatorScript::shootMP() {
    if (royaleNotMine) return;
    if (auto* match = onlinePart<Match>(scene())) match->shootBulletFrom();
}

}  // namespace game
