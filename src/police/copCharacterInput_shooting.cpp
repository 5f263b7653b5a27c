/*
 * Picks an officer's stance and pace by his distance to the prey, and times his shots and words.
 * `keepDistance` chooses a stance, `take` starts its move, and `enableShoot` opens the burst: at
 * once for a rifle on the run, otherwise when the move of raising the gun calls it. From then on
 * `hunt` calls `fire` every frame until he runs again or is knocked down.
 */
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/animation/animator.h"
#include "police/copCharacterInput.h"
#include "police/copsManager.h"
#include "police/policeUnits.h"
#include "services/soundManager.h"
#include "weapons/officerWeapon.h"

/// An officer keeps his distance, and shoots.
namespace game {

namespace {

constexpr float shootsFrom = 6, shootsUntil = 8;   // units; who fires while he runs does not stop so soon
constexpr float standsFrom = 3, liftsGunFrom = 2;  // units
constexpr float aimsWithin = 8;                    // degrees

}  // namespace

/// With a rifle he fires while he runs, with a pistol he stops.
void copCharacterInput::keepDistance(const SceneObject& prey) {
    goToSelectedCar = false;
    const bool hasRifle = kind && !kind->shootPistol, aims = stance_ != Stance::runs;
    const float distance = glm::distance(prey.position(), object().position());
    // The stance is the one from before this frame. At 7 units a rifleman who already aims goes on
    // firing, while one who still runs comes closer first, so he doesn't flicker between the two.
    if (distance >= (hasRifle && aims ? shootsUntil : shootsFrom)) {
        take(Stance::runs);
        const vec3 beside = speed > 1 ? spread_ * 0.25f + prey.forward() * 0.5f : vec3(0);
        return runTo(prey.position() + beside * distance, targetSpeed + (hasRifle ? 2 : 0));
    }
    const bool runs = hasRifle && distance >= standsFrom;
    take(hasRifle && distance >= liftsGunFrom ? Stance::aimsAndRuns : Stance::aims);
    // `runTo` only eases the speed towards its pace; this stops him at once.
    if (hasRifle && distance < liftsGunFrom) speed = 0;
    const vec3 past = vec3(spread_.x, 0, spread_.x) * distance / 12.0f + prey.forward() * (speed + distance * 0.5f);
    runTo(prey.position() + (speed > 1 ? past : vec3(0)), runs ? 3 : 0);
}

void copCharacterInput::take(Stance next) {
    if (next == stance_) return;
    const bool begins = stance_ == Stance::runs;
    stance_ = next;
    constexpr const char* triggers[] = {"goRun", "runShoot", "shootPistol"};
    // A trigger that the animator has not used yet would otherwise start an outdated move later.
    for (const char* trigger : triggers) animator()->resetTrigger(trigger);
    animator()->setTrigger(triggers[static_cast<int>(next)]);
    if (next == Stance::runs) isShooting = false;
    if (next == Stance::aimsAndRuns) enableShoot();
    if (!begins || !canShout_ || gender != 0) return;
    const SceneObject* prey = police_->hunted();
    say(prey && prey->hasTag("mainCharacter") ? "runChase" : "openUp", 0.7f);
    canShout_ = false;
    delay(&copCharacterInput::resetShout, static_cast<float>(engine().random.range(10, 20)));
}

void copCharacterInput::enableShoot() {
    // The move may report after he has begun to run again, and a burst under way must keep its
    // timer. `fire` relies on `kind` being checked here.
    if (!police_->underFire() || isShooting || !kind || stance_ == Stance::runs) return;
    isShooting = true;
    // Puts the first shot 0.2 s from now: with a `fireRate` of 1 at time 10 this gives 9.2, and
    // `fire` waits until 10.2 has passed.
    fireStartTime_ = engine().clock.now() - kind->fireRate + 0.2;
}

void copCharacterInput::fire() {
    auto* weapon = get<officerWeapon>();
    const double now = engine().clock.now();
    if (!weapon || !weapon->target || now - fireStartTime_ <= kind->fireRate) return;
    const vec3 way = weapon->target->position() - object().position();
    // Returns before the timer is set, so he shoots as soon as he has turned far enough.
    if (std::abs(platform::angleBetween(object().angles().y, platform::yawOf(way))) > aimsWithin) return;
    fireStartTime_ = now;
    weapon->shootBullet();
}

void copCharacterInput::say(std::string_view line, float volume) {
    constexpr double pause = 3;  // s between two lines of his
    const double now = engine().clock.now();
    auto* sounds = find<soundManager>("soundManager");
    // A line that comes too early is dropped, not kept for later.
    if (!sounds || now - voiceTimer_ < pause) return;
    voiceTimer_ = now;
    sounds->playVoice(line, 1, object().position(), volume, gender, shouts);
}

}  // namespace game
