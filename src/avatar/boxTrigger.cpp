#include "avatar/boxTrigger.h"

#include "avatar/characterInput.h"
#include "platform/animation/animator.h"
#include "platform/physics/collider.h"
#include "platform/physics/physics.h"
#include "platform/render/particleSystem.h"

namespace game {

void boxTrigger::onDisable() {
    cancelDelayed(&boxTrigger::resetBox);
}

void boxTrigger::onTrigger(Collider& other) {
    SceneObject& touched = other.object();
    auto* victim = touched.get<person>();
    if (!canBox || !victim || victim->characterDisabled || touched.hasTag("mainCharacter")) return;
    constexpr float weakest = 3000, perLevel = 1500;  // even the first gloves throw somebody over
    const vec3 way = platform::normalized((other.centre() - object().position()) * vec3(1, 0, 1));
    victim->impactForce =
        (way + vec3(0, 0.4f, 0)) * (weakest + perLevel * boxForce);  // upwards, or he would only slide
    victim->makeRagdoll(true);
    strike(other.centre());
    canBox = false;
    delay(&boxTrigger::resetBox, 1);
}

/// Who stayed in reach meanwhile doesn't come in anew.
void boxTrigger::resetBox() {
    canBox = true;
    const auto& reach = *get<platform::SphereCollider>();
    for (Collider* near : engine().physics.overlapSphere(reach.centre(), reach.radius())) onTrigger(*near);
}

/// Who runs strikes anyway. Who stands turns to his opponent.
void boxTrigger::strike(const vec3& opponent) {
    if (ps) {
        ps->object().setPose(opponent + vec3(0, 0.5f, 0), platform::rotationOf(-90, 0));  // upwards, for all to see
        ps->play();
    }
    auto* boxer = object().getInParents<characterInput>();
    auto* moves = object().getInParents<platform::Animator>();
    if (!boxer || !moves || boxer->inputMultiplier > 0 || moves->state() != "stand") return;
    boxer->object().setRotation(platform::yawRotation(platform::yawOf(opponent - boxer->object().position())));
    moves->play(object().parent()->hasTag("handL") ? "punchLeft" : "punchRight");
}

}  // namespace game
