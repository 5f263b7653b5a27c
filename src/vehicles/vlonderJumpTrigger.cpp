/*
 * Throws a vehicle that enters the trigger into a jump, off a fixed ramp or off a lorry. onTrigger
 * picks out the vehicle's own collider, has a lorry drop its fenders for a moment, and launch then
 * sets the new velocity and starts the leap. Only the player's car in a running game outside a
 * match goes on to reward, which has to come after launch: it judges the speed of the take-off,
 * and the flip belongs to the leap already begun.
 */
#include "vehicles/vlonderJumpTrigger.h"

#include <glm/geometric.hpp>

#include "core/deeds.h"
#include "core/moments.h"
#include "core/run.h"
#include "core/runScreen.h"
#include "people/characterTable.h"
#include "platform/physics/rigidBody.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

void vlonderJumpTrigger::onTrigger(Collider& other) {
    // A vehicle enters with several colliders, but only one of them is its own.
    auto* body = other.object().get<platform::RigidBody>();
    const auto* health = other.object().get<healthManager>();
    if (!body || !health || &other.object() == &object().root()) return;  // a lorry doesn't jump off itself
    if (isTruck) letPass();
    launch(*body, health->currentMainCar);
    const auto* run = find<Run>("gameManager");
    const bool isPlayed = run && run->isGameStarted && !run->isGameOver;  // before that his car drives by itself
    if (health->currentMainCar && isPlayed && !scene().isMatch) reward(*body);
    playSoundAt(object(), "booster");
}

/// Vehicles touch each other by their fenders alone: without them the lorry carries whom it throws.
void vlonderJumpTrigger::letPass() {
    switchFenders(false);
    // A second vehicle starts the wait afresh: after entries at 0 and 0.6 s, stopOthers runs once,
    // at 1.6 s, instead of cutting the second one's time short.
    cancelDelayed(&vlonderJumpTrigger::stopOthers);
    delay(&vlonderJumpTrigger::stopOthers, 1);
}

void vlonderJumpTrigger::switchFenders(bool on) const {
    for (Collider* part : object().root().allInChildren<Collider>())
        if (part->role() == Collider::Role::fender) part->switchOn(on);
}

void vlonderJumpTrigger::launch(platform::RigidBody& body, bool isPlayers) const {
    constexpr float flight = 1.15f;  // s: lands beyond the river, in sight
    vec3 velocity = body.velocity();
    // Changes the length and keeps the direction. A body at a standstill has none, and would
    // divide by zero.
    if (const float speed = glm::length(velocity); speed > 0) velocity *= takeOffSpeed(speed, isPlayers) / speed;
    if (isTruck) velocity *= 1.5f;
    // Adds height in proportion to the speed. Level at 20 units/s, a ramp gives 20 upwards, a
    // climb of 45 degrees; a lorry gives 30 ahead and 15 upwards, about 27 degrees.
    velocity.y += glm::length(velocity) * (isTruck ? 0.5f : 1.0f);
    // True within about 37 degrees of the nose, so a car that slides or backs up the ramp keeps
    // its attitude. It is false at zero velocity too, which has no direction to look in.
    const bool isNoseFirst = glm::dot(velocity, body.object().forward()) > 0.8f * glm::length(velocity);
    if (isTruck && isNoseFirst) body.object().setRotation(platform::lookRotation(velocity));  // it has run up the ramp
    body.setVelocity(velocity);
    body.setAngularVelocity(vec3(0));
    if (auto* vehicle = body.get<vehiclePhysics>()) vehicle->leap(flight);
}

// Slow vehicles are raised to the usual speed. On a fixed ramp, others than the player's are also
// cut down to it: at 30 units/s they leave with 20, while he keeps his 30.
float vlonderJumpTrigger::takeOffSpeed(float speed, bool isPlayers) const {
    constexpr float usual = 20;
    const bool isLimited = !isTruck && !isPlayers && speed > usual;
    return speed < minJumpSpeed || isLimited ? usual : speed;
}

void vlonderJumpTrigger::reward(platform::RigidBody& body) {
    constexpr float bigAir = 35;  // units/s
    if (isTruck)
        celebrateStunt();
    else if (glm::length(body.velocity()) > bigAir)
        celebrateBigAir(body);
    else
        suggestStunt();
}

void vlonderJumpTrigger::celebrateBigAir(platform::RigidBody& body) {
    const std::string progress = keys::mainQuestProgress(mainQuests::bigAir);
    showEvent(translatedNow(engine(), 70, "big air"), 150);
    if (auto* vehicle = body.get<vehiclePhysics>()) vehicle->flip();
    // The main quest is met once, and its news follows 2 s later; the side quest below counts
    // every such jump.
    if (engine().store.getInt(progress) == 0) {
        engine().store.set(progress, 1);
        delay(&vlonderJumpTrigger::invokedNotification, 2);
    }
    tellProgress(scene(), sideQuests::bigJumps, 1);
}

void vlonderJumpTrigger::invokedNotification() {
    tellNews(scene(), translatedNow(engine(), 3, "main quest completed"), true);
}

void vlonderJumpTrigger::celebrateStunt() {
    const std::string words[] = {translatedNow(engine(), 117, "awesome"), translatedNow(engine(), 91, "epic"),
                                 translatedNow(engine(), 118, "niceee")};
    // The 3 is the number of words above and has to change with them.
    showEvent(words[engine().random.range(0, 3)], 80);
}

void vlonderJumpTrigger::showEvent(std::string text, int score) {
    constexpr Colour yellow{255, 235, 4, 255};
    if (auto* effect = find<Moments>("MainCamera")) effect->rotateCamEffect(yellow, std::move(text), true, score);
}

/// One character is known for getting out in the middle of a jump.
void vlonderJumpTrigger::suggestStunt() {
    auto* gui = find<RunScreen>("mainGui");
    const bool isNew = engine().store.getInt("didStunt") == 0;
    // The offer comes back with each smaller jump as long as didStunt is 0; it is only read here,
    // not set.
    if (gui && !gui->classicMode && isNew && chosenCan(engine(), knacks::doesStunts)) gui->showStuntGui();
}

}  // namespace game
