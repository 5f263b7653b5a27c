#include "avatar/boxTrigger.h"

#include "people/person.h"
#include "platform/physics/collider.h"
#include "platform/render/particleSystem.h"

namespace game {

void boxTrigger::onTrigger(Collider& other) {
    SceneObject& touched = other.object();
    auto* victim = touched.get<person>();
    if (!canBox || !victim || victim->characterDisabled || touched.hasTag("mainCharacter")) return;
    constexpr float weakest = 3000, perLevel = 1500;  // even the first gloves throw somebody over
    const vec3 way = platform::normalized((other.centre() - object().position()) * vec3(1, 0, 1));
    victim->impactForce =
        (way + vec3(0, 0.4f, 0)) * (weakest + perLevel * boxForce);  // upwards, or he would only slide
    victim->makeRagdoll(true);
    if (ps) ps->play();
    canBox = false;
    delay(&boxTrigger::resetBox, 1);
}

}  // namespace game
