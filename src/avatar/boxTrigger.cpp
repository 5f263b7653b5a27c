/*
 * Turns a touch into a knockdown: onTrigger pushes the victim away as a ragdoll, lets strike show
 * the hit, and then blocks itself through canBox_ until the delayed resetBox.
 */
#include "avatar/boxTrigger.h"

#include "avatar/characterInput.h"
#include "platform/animation/animator.h"
#include "platform/physics/collider.h"
#include "platform/render/particleSystem.h"

namespace game {

void boxTrigger::onDisable() {
    cancelDelayed(&boxTrigger::resetBox);
}

void boxTrigger::onTrigger(Collider& other) {
    SceneObject& touched = other.object();
    auto* victim = touched.get<person>();
    if (!canBox_ || !victim || victim->characterDisabled || touched.hasTag("mainCharacter")) return;
    // The push points from the glove to the victim; a boxForce of 2 gives it a strength of 3000.
    victim->impactForce = platform::normalized(other.centre() - object().position()) * 1500.0f * boxForce;
    victim->makeRagdoll(true);
    strike(other.centre());
    canBox_ = false;
    delay(&boxTrigger::resetBox, 1);
}

/// Who runs strikes anyway.
void boxTrigger::strike(const vec3& opponent) {
    if (ps) {
        ps->object().setPose(opponent + vec3(0, 0.5f, 0), platform::rotationOf(-90, 0));  // upwards, for all to see
        ps->play();
    }
    auto* boxer = object().getInParents<characterInput>();
    auto* moves = object().getInParents<platform::Animator>();
    // The particles show with each hit, but the punch is played only by a boxer who stands still.
    if (!boxer || !moves || boxer->inputMultiplier > 0 || moves->state() != "stand") return;
    moves->play(object().parent()->hasTag("handL") ? "punchLeft" : "punchRight");
}

}  // namespace game
