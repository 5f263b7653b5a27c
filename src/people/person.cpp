/*
 * Knocks people down and gets them up again. makeRagdoll leads to letFall, which switches the
 * controller off and loosens the limbs; after a delay restoreChar gathers them and starts the move
 * of standing up, whose end calls getMoving by name. characterDisabled stays true from letFall
 * until getMoving, so it covers the getting up too. Deep water cuts this short through
 * watchForWater.
 */
#include "people/person.h"

#include <glm/geometric.hpp>

#include "platform/animation/animator.h"
#include "platform/physics/physics.h"
#include "services/soundManager.h"

namespace game {

namespace {

constexpr float deepWater = -1.5f;  // where dry land is out of the question

}  // namespace

person::person(const FallHabits& falls) : falls(falls) {
    offer("getMoving", &person::getMoving);
}

platform::Animator* person::animator() const {
    return object().getInChildren<platform::Animator>();
}

void person::act(const char* trigger, const char* insteadOf) const {
    auto* moves = animator();
    if (!moves) return;
    // A trigger stays set until a transition uses it, so the opposite one could still fire later.
    if (*insteadOf) moves->resetTrigger(insteadOf);
    moves->setTrigger(trigger);
}

platform::CharacterController* person::controller() const {
    return get<platform::CharacterController>();
}

float person::wayAround(float back) const {
    constexpr float sight = 4, free = 100;  // units
    const vec3 eye = object().position() + vec3(0, 0.5f, 0), ahead = object().forward(), right = object().right();
    const auto look = [&](const vec3& from) {
        const auto hit =
            engine().physics.raycast(from, ahead, sight, platform::seenLayers, platform::Triggers::hidden, &object());
        return hit ? glm::distance(from, hit.object()->position()) : free;  // its middle tells the shorter way round
    };
    if (look(eye) == free) return 0;
    // With something 2 units off on the left and 3 on the right he goes right. Equal distances, or
    // two free sides, send him left.
    return look(eye - ahead * back - right) < look(eye - ahead * back + right) ? 1.0f : -1.0f;
}

void person::makeRagdoll(bool byBox) {
    if (characterDisabled && !falls.liesAnew) return;
    if (auto* sounds = find<soundManager>("soundManager")) {
        if (byBox)
            sounds->playBoxing(object().position());
        else
            sounds->playClipAtLocation(object().position(), "hitChar");
    }
    letFall(vec3(0, falls.rdForce, 0) + (byBox ? impactForce * 0.5f : vec3(0)));
    // A hit while he lies starts his time anew instead of letting the earlier call raise him.
    cancelDelayed(&person::restoreChar);
    delay(&person::restoreChar, falls.liesFor + falls.touchesAfter);
}

void person::letFall(const vec3& push) {
    auto* moves = animator();
    if (!moves) return;
    if (auto* walker = controller()) walker->switchOn(false);
    const bool fallsNow = !body.isLoose();
    if (fallsNow) {
        // A push straight up has no level part to give a direction, so he falls forwards.
        const vec3 way = platform::level(push);
        body.loosen(moves->object(), way == vec3(0) ? object().forward() : way, falls.drag);
        body.setTouching(falls.touchesAfter == 0);
        if (falls.touchesAfter > 0) delay(&person::touchThings, falls.touchesAfter);
    }
    body.push(push);
    characterDisabled = true;
    if (fallsNow) run(watchForWater());
}

void person::touchThings() {
    if (body.isLoose()) body.setTouching(true);
}

void person::restoreChar() {
    // The delayed call may come after watchForWater has already raised him.
    if (!body.isLoose()) return;
    body.gather(object());
    act("standUp");
}

void person::getMoving() {
    if (auto* walker = controller()) walker->switchOn(true);
    characterDisabled = false;
}

/// Loose limbs wake no water, and who lies in it must swim before he drowns.
Routine person::watchForWater() {
    while (body.isLoose() && body.height() > deepWater) co_await nextPhysicsStep();
    if (!body.isLoose()) co_return;
    restoreChar();
    if (body.isLoose()) co_return;  // he stays down for good
    // Must come before triggerWater, which a swimmer ignores while characterDisabled is set.
    getMoving();
    triggerWater();
}

/// He returns to his pool, perhaps from where he lies.
void person::onDisable() {
    cancelDelayed(&person::restoreChar);
    cancelDelayed(&person::touchThings);
    body.gather(object());
    person::getMoving();  // or he would never walk again
}

}  // namespace game
