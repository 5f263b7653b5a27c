#include "avatar/boxTrigger.h"

#include "people/person.h"
#include "platform/physics/collider.h"
#include "platform/render/particleSystem.h"
#include "services/soundManager.h"

namespace game {

void boxTrigger::onTrigger(Collider& other) {
    SceneObject& touched = other.object();
    auto* victim = touched.get<person>();
    if (!canBox || !victim || victim->characterDisabled || touched.hasTag("mainCharacter")) return;
    const vec3 place = object().position();
    victim->impactForce = platform::normalized(other.centre() - place) * boxForce * 1500.0f;
    victim->makeRagdoll(true);
    if (auto* sounds = find<soundManager>("soundManager")) sounds->playBoxing(place);
    if (ps) ps->play();
    canBox = false;
    delay(&boxTrigger::resetBox, 1);
}

}  // namespace game
