#include "traffic/zombieInput.h"

#include "managers/ActivityEventManager.h"
#include "services/soundManager.h"

namespace game {

void zombieInput::makeRagdoll(bool byBox) {
    if (characterDisabled) return;
    person::makeRagdoll(byBox);
    if (auto* events = find<ActivityEventManager>("activityEventManager")) events->smashZombie();
}

void zombieInput::restoreChar() {
    instantiateParticles();
    if (auto* sounds = find<soundManager>("soundManager")) sounds->playClipAtLocation(object().position(), "zombieExp");
    object().setActive(false);
}

void zombieInput::instantiateParticles() {
    const SceneObject* hips = object().findTagged("pelvis");
    scene().spawn(engine().resources.load("effects/zombieBurst"), hips ? hips->position() : object().position());
}

}  // namespace game
