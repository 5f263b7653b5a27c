/*
 * Turns the calls of animation events into footprints, sounds and shots. The constructor offers
 * three operations by name, and an Animator on this object or below it finds them when a clip's
 * event fires. For a step, the ColorHolder underfoot decides both the print's colour and the clip,
 * which playSound then plays as it finds it. Prints need no canPlayAudio, but sounds do.
 */
#include "people/animatorScript.h"

#include "core/deeds.h"
#include "core/match.h"
#include "core/onlinePart.h"
#include "platform/audio/audioSource.h"
#include "platform/physics/physics.h"
#include "platform/render/particleSystem.h"
#include "world/building/ColorHolder.h"
#include "world/building/moduleBuilderScript.h"

namespace game {

animatorScript::animatorScript() {
    offer("footStepParticle", &animatorScript::footStepParticle);
    offer("playSound", &animatorScript::playSound);
    offer("shootMP", &animatorScript::shootMP);
}

/// Soft ground keeps a print.
void animatorScript::footStepParticle(int foot) {
    const ColorHolder* ground = groundBelow();
    auto* prints = get<platform::ParticleSystem>();
    const SceneObject* leg = object().findNamed(foot == 0 ? "shinL" : "shinR");
    if (ground && prints && leg) {
        // The shin gives the place across the ground, but the height is the character's own, since
        // a shin swings well above the sole.
        const vec3 place(leg->position().x, object().position().y + 0.03f, leg->position().z);
        prints->emitAt(place, {-90, object().angles().y, 0}, stepColor(*ground));
    }
    if (!canPlayAudio) return;
    if (sourceAudio)
        sourceAudio->clip = engine().audio.clip(!ground ? "concrete1" : ground->isLevelColorGravel ? "sand" : "grass");
    playSound("footstep");
}

const ColorHolder* animatorScript::groundBelow() const {
    // Starts 0.3 above the feet, so it reaches 1.7 below them. Ground without a ColorHolder gives
    // null like no ground at all: no print, and the sound of concrete.
    const auto hit = engine().physics.raycast(object().position() + vec3(0, 0.3f, 0), {0, -1, 0}, 2,
                                              platform::seenLayers, platform::Triggers::hidden, &object().root());
    return hit ? hit.collider->object().get<ColorHolder>() : nullptr;
}

/// The ground's own, a little darker.
vec4 animatorScript::stepColor(const ColorHolder& ground) const {
    constexpr float darker = 0.9f;
    const auto* builder = find<moduleBuilderScript>("moduleBuilder");
    const int theme = builder ? builder->activeLevel : 0;
    const Colour colour = ground.isLevelColorGrass    ? levelColorGrass[theme]
                          : ground.isLevelColorGravel ? levelColorGravel[theme]
                                                      : ground.setColor;
    // Channels go from 0..255 to 0..1: 200 becomes 200 * 0.9 / 255, about 0.71.
    return vec4(vec3(colour.red, colour.green, colour.blue) * (darker / 255), 1);
}

void animatorScript::playSound(std::string type) {
    if (royaleNotMine || !canPlayAudio) return;
    if (type == "water") {
        if (sourceAudio) sourceAudio->clip = engine().audio.clip("swim");
        // Strokes count even where there is no source to play them.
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
