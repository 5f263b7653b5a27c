/*
 * Steers towards whatever the police manager names as hunted and decides on each frame whether to
 * let officers down or to fire. Both jobs are routines spread over several frames, so onFrame()
 * relies on two flags and the time of the last salvo not to start them again too soon. Enabling
 * resets this state; enabling and wrecking both free the body and hide the rope.
 */
#include "police/helicopterBehaviour.h"

#include <glm/geometric.hpp>

#include "people/person.h"
#include "platform/animation/animator.h"
#include "platform/physics/rigidBody.h"
#include "police/copsManager.h"
#include "police/policeUnits.h"
#include "services/sounds.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/apacheRocket.h"
#include "weapons/launch.h"

namespace game {

namespace {
constexpr float ropeLength = 5;   // of the model's own lengths
constexpr float ropeSpeed = 5;    // of them in a second
constexpr float salvoEvery = 10;  // s

bool isOnFoot(const SceneObject& prey) {
    return prey.get<person>();
}
}  // namespace

void helicopterBehaviour::onEnable() {
    autopilot::onEnable();
    police_ = find<copsManager>("copsManager");
    cancelDelayed();
    heliStopped_ = false;
    canStopHeli_ = true;
    // Puts the last salvo far enough back that the first may come even at game time 0: 0 - (-10)
    // is not below 10.
    shootTime_ = -salvoEvery;
    body->release();
    showRope(0);
}

void helicopterBehaviour::wreck() {
    autopilot::wreck();
    // Once the routines have ended, retractRope() can't free the body or hide the rope any more,
    // so both are done here.
    endRoutines();
    body->release();
    showRope(0);
}

void helicopterBehaviour::onFrame() {
    if (isGone() || releaseWhenLeft()) return;
    SceneObject* prey = police_ ? police_->hunted() : nullptr;
    if (!prey) return;
    if (copPosition && !heliStopped_ && canStopHeli_ && checkIfStop(*prey)) run(instantiateCharacters());
    if (!apacheRocket || !police_->underFire() || engine().clock.now() - shootTime_ < salvoEvery) return;
    const bool flies = prey->hasTag("helicopter");
    if ((onlyShootHeli && !flies) || !isInFront(*prey) || distanceTo(*prey) > (flies ? 25 : 15)) return;
    shootTime_ = engine().clock.now();
    run(shootRockets(prey));
}

/// Without a prey it keeps its course. Whoever walks is met where he goes by those with officers on board.
void helicopterBehaviour::onPhysicsStep() {
    if (isGone()) return;
    const SceneObject* prey = police_ ? police_->hunted() : nullptr;
    if (!prey) return flyTo(object().position() + object().forward());
    constexpr float ahead = 10;  // units
    const bool meetsHim = copPosition && isOnFoot(*prey);
    flyTo(prey->position() + (meetsHim ? prey->forward() * ahead : vec3(0)));
}

// --- officers on a rope

bool helicopterBehaviour::checkIfStop(const SceneObject& prey) const {
    constexpr float reach = 14, fast = 10;  // units, units/s
    const auto* vehicle = prey.get<vehiclePhysics>();
    return !(vehicle && vehicle->speed() >= fast) && distanceTo(prey) < reach;
}

Routine helicopterBehaviour::instantiateCharacters() {
    heliStopped_ = brake = true;
    co_await seconds(1);
    run(expandRope());
    co_await endOfFrame();
    for (int i = 0; i < unit->characterAmount; ++i) {
        // Asked anew for each officer, since the waits let things change; a refused one costs no
        // wait.
        if (!police_ || !police_->isAvailable(unit->copType)) continue;
        instantiateSingleCharacter();
        co_await seconds(0.6f);
    }
    co_await seconds(0.6f);
    run(retractRope());
    // canStopHeli_ stays false for 8 s after heliStopped_ has cleared; otherwise onFrame() would
    // let the next group down at once if the prey is still near.
    heliStopped_ = canStopHeli_ = brake = false;
    delay(&helicopterBehaviour::resetStopHeli, 8);
}

void helicopterBehaviour::instantiateSingleCharacter() {
    SceneObject* officer = police_->getCharacter(unit->copType, true);
    if (!officer) return;
    officer->setPose(copPosition->position(), platform::yawRotation(copPosition->angles().y));
    if (auto* animator = officer->getInChildren<platform::Animator>()) animator->setTrigger("hangOut");
}

/// The helicopter stands still in the air meanwhile.
Routine helicopterBehaviour::expandRope() {
    body->freeze();
    // Growing from 1 to 5 at 5 a second takes about 0.8 s, so the first officer comes out while
    // the rope is still short.
    for (float length = 1; length < ropeLength; length += ropeSpeed * engine().clock.frameTime()) {
        showRope(length);
        co_await endOfFrame();
    }
    showRope(ropeLength);
}

Routine helicopterBehaviour::retractRope() {
    body->release();
    for (float length = ropeLength; length > 1; length -= ropeSpeed * engine().clock.frameTime()) {
        showRope(length);
        co_await endOfFrame();
    }
    showRope(0);
}

void helicopterBehaviour::showRope(float length) {
    if (!rope) return;
    rope->setActive(length > 0);
    // Length 0 only hides the rope; its scale stays at 1 or more.
    rope->setLocalScale({1, std::max(length, 1.0f), 1});
}

// --- rockets

bool helicopterBehaviour::isInFront(const SceneObject& prey) const {
    // The dot product of two directions is the cosine of the angle between them: above 0.5 means
    // within 60 degrees of the nose, in height as well as sideways.
    return glm::dot(object().forward(), platform::normalized(prey.position() - object().position())) > 0.5f;
}

/// One for a person, half of them for a vehicle.
Routine helicopterBehaviour::shootRockets(Ref<SceneObject> prey) {
    if (isOnFoot(*prey)) {
        shootRocket(0, *prey);
        co_return;
    }
    // With four launch points it fires from 0 and 2, after 0.2 and 0.4 s. The prey may vanish
    // during a wait, hence the check after it.
    for (size_t i = 0; i < apacheRocketLocation.size(); i += 2) {
        co_await seconds(0.2f);
        if (!prey) co_return;
        shootRocket(i, *prey);
    }
}

void helicopterBehaviour::shootRocket(size_t rocketNr, SceneObject& prey) {
    launch(apacheRocket, object(), apacheRocketLocation[rocketNr]->position(), object().rotation(),
           speedAlongNose(object()), [&](SceneObject& fired) {
               // The namespace is needed because the member of the same name hides the type.
               auto* rocket = fired.get<game::apacheRocket>();
               rocket->byCop = true;
               rocket->target = prey;
               rocket->damage = unit->shotDamage;
           });
    playSoundAt(object(), "rocketLaunch");
}

}  // namespace game
