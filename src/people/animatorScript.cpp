#include "people/animatorScript.h"

#include "managers/dontDestroyV2.h"
#include "managers/networkMainData.h"
#include "managers/questManager.h"
#include "platform/audio/audioSource.h"
#include "platform/render/particleSystem.h"
#include "platform/store/store.h"

namespace game {

animatorScript::animatorScript() {
    offer("footStepParticle", &animatorScript::footStepParticle);
    offer("playSound", &animatorScript::playSound);
    offer("setClip", &animatorScript::setClip);
    offer("shootMP", &animatorScript::shootMP);
}

void animatorScript::footStepParticle(int foot) {
    auto* prints = get<platform::ParticleSystem>();
    const SceneObject* leg = object().findNamed(foot == 0 ? "shinL" : "shinR");
    if (showSteps && prints && leg) {
        const vec3 place(leg->position().x, object().position().y + 0.1f, leg->position().z);
        const vec4 colour(stepColor.red, stepColor.green, stepColor.blue, stepColor.alpha);
        prints->emitAt(place, {-90, object().angles().y, 0}, colour / 255.0f);
    }
    if (canPlayAudio) playSound("footstep");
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
    auto* quests = find<questManager>("questManager");
    if (!quests) return;
    quests->countMainQuest(7);
    quests->addSideQuestProgress(8, 1);
}

void animatorScript::setClip(std::string type) {
    if (!sourceAudio || (type != "grass" && type != "sand" && type != "concrete")) return;
    sourceAudio->clip = engine().audio.clip(type == "concrete" ? "concrete1" : type);
}

void animatorScript::shootMP() {
    if (royaleNotMine) return;
    if (auto* match = onlinePart<networkMainData>(scene())) match->shootBulletFrom();
}

}  // namespace game
