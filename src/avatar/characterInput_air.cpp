#include <algorithm>

#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "people/characterTable.h"
#include "platform/animation/animator.h"
#include "platform/physics/characterController.h"
#include "weapons/blast.h"

/// The player's character in the air: with a jetpack, or under a parachute.
namespace game {

// --- jetpack

void characterInput::useJetpack() {
    isInWater ? riseOut(0.5f) : leaveWater();
    hasJetPack = true;
    jetpackHeight_ = 0;
    showFlight();
    const vec3 place = object().position();
    if (SceneObject* smoke = scene().spawn(engine().resources.load("effects/takeOff"), place)) smoke->destroyAfter(3);
    explode(scene(), place, blasts::jetpack.times(jetPackSpeed / 6));
}

void characterInput::endJetPack() {
    if (std::exchange(hasJetPack, false)) showFlight();
}

/// Whoever lies must get up first: a move that cuts that short would leave him disabled.
void characterInput::showFlight() {
    if (characterDisabled) return;
    if (hasJetPack)
        act("goJetPack", "land");
    else
        act(parachuteOpen ? "openParachute" : "land", "goJetPack");
}

// --- parachute

/// The others of a match see it too: there his game tells how he moves.
void characterInput::showParachute(bool isOpen) {
    if (std::exchange(parachuteOpen, isOpen) == isOpen) return;
    if (activeParachute_) activeParachute_->destroy();
    if (!isOpen) return;
    const auto* person = get<setupPerson>();
    const bool isStuntMan = person && person->stats().can(knacks::doesStunts);
    SceneObject* back = object().findTagged("parachuteLocation");
    activeParachute_ =
        scene().spawn(engine().resources.load(isStuntMan ? "people/stuntParachute" : "people/parachute"));
    if (activeParachute_ && back) activeParachute_->setParent(back, false);
}

void characterInput::openParachute() {
    showParachute(true);
    act("openParachute");
}

void characterInput::closeParachute() {
    if (!parachuteOpen) return;
    showParachute(false);
    act("land");
}

/// True where the air carries him this frame. The jetpack does so under an open parachute too.
bool characterInput::fly(float pace) {
    constexpr float stuntHeight = 2, usualHeight = 3.3f;  // units from which a parachute opens
    const bool isStuntMan = chosenCan(engine(), knacks::doesStunts);
    const float height = object().position().y, time = engine().clock.frameTime();
    const bool isHigh = height > (isStuntMan ? stuntHeight : usualHeight);
    if (isHigh != parachuteOpen) isHigh ? openParachute() : closeParachute();

    const vec3 ahead = object().forward();
    if (hasJetPack) {
        constexpr float lift = 2;  // units
        jetpackHeight_ = platform::lerp(jetpackHeight_, lift, std::min(3 * time, 1.0f));
        moveDirection = ahead * jetPackSpeed * inputMultiplier;
        if (height < jetpackHeight_) moveDirection.y = jetpackHeight_;
    } else if (parachuteOpen) {
        moveDirection = ahead * pace * (isStuntMan ? 2.0f : 1.0f);
        moveDirection.y = isStuntMan ? -2.9f : -3.3f;
    } else {
        return false;
    }
    controller()->move(moveDirection * time);
    return true;
}

}  // namespace game
