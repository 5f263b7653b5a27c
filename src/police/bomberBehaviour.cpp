/*
 * Flies a bomber or, with `isUfo`, a member of a swarm after whoever the police hunt. onFrame()
 * first lets go of one left far behind, then hands a wreck to fall(); otherwise it attacks, steers
 * and moves the object itself, which is why the body is kinematic in flight. fall() passes it to
 * physics, and onEnable() undoes that, so the object can be used again. Attacks run as routines
 * beside the flight and read place and speed anew for each shot.
 */
#include "police/bomberBehaviour.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "core/deeds.h"
#include "core/run.h"
#include "platform/audio/audioSource.h"
#include "platform/physics/rigidBody.h"
#include "police/copsManager.h"
#include "services/sounds.h"
#include "weapons/apacheRocket.h"
#include "weapons/damageable.h"
#include "weapons/launch.h"

namespace game {

namespace {

constexpr float releaseDistance = 150;             // units
constexpr float attacksWithin = 60;                // degrees before its nose
constexpr float bombsFrom = 20, rocketsFrom = 15;  // units
constexpr float bombsEach = 10, rocketsEach = 5;   // s
constexpr float steepestBank = 35;                 // degrees

// Leaves out height, so flying high doesn't shorten the range of an attack.
float levelDistance(const vec3& a, const vec3& b) {
    return std::hypot(a.x - b.x, a.z - b.z);
}

}  // namespace

void bomberBehaviour::joinSwarm(int index) {
    if (!isUfo) return;
    const auto place = static_cast<float>(index);
    // Spreads the swarm in turning, side and height: index 0 gets 0.5, -6 and 16, index 1 gets
    // 0.6, -3 and 15, index 2 gets 0.7, 0 and 20.
    maxSteer = 0.5f + 0.1f * place;
    sideAmount = 3 * place - 6;
    yTarget = (index % 2 ? 13 : 16) + 2 * place;
}

void bomberBehaviour::onCreate() {
    police_ = find<copsManager>("copsManager");
    gameManager_ = find<Run>("gameManager");
    body_ = get<platform::RigidBody>();
    health_ = get<Damageable>();
    angler_ = object().findTagged("angler");
}

void bomberBehaviour::onEnable() {
    flyAway = false;
    rotateSpeed_ = 0;
    // Lets the first attack come at once: even at time 0 the difference is 10 s, enough for bombs
    // and rockets.
    shootTime_ = -bombsEach;
    body_->setKinematic(true);
    body_->gravity = false;
    if (auto* engines = get<platform::AudioSource>()) engines->pitch = 1;
}

void bomberBehaviour::onFrame() {
    const SceneObject* prey = police_ ? police_->hunted() : nullptr;
    if (releaseWhenLeft()) return;
    if (health_->destroyed) return fall();
    const vec3 place = object().position();
    // With no prey it aims at a point ahead, so a bomber keeps its course.
    vec3 aim = prey ? prey->position() : place + object().forward() * 20.0f;
    const float distance = levelDistance(aim, place), time = engine().clock.frameTime();
    if (isUfo) aim += object().right() * sideAmount;
    if (prey && police_->underFire()) attack(*prey);
    steer(aim);
    // A UFO hurries when far and lingers when near: double speed from 30 units on, half from 7.5
    // down.
    const float pace = isUfo ? std::clamp(distance / 15, 0.5f, 2.0f) : 1;
    vec3 next = place + object().forward() * (speed * pace * time);
    if (isUfo) next.y = platform::lerp(place.y, yTarget, std::min(3 * time, 1.0f));
    object().setPosition(next);
}

bool bomberBehaviour::releaseWhenLeft() {
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    // Applies to wrecks too, as it runs before fall(). Without a player nothing is released.
    if (!player || glm::distance(player->position(), object().position()) <= releaseDistance) return false;
    object().setActive(false);
    return true;
}

/// A wreck keeps its speed, but nothing holds it up any more, and its engines die away.
void bomberBehaviour::fall() {
    constexpr float diesBy = 0.5f;  // of the pitch, in a second
    if (auto* engines = get<platform::AudioSource>())
        engines->pitch = std::max(0.0f, engines->pitch - diesBy * engine().clock.frameTime());
    // The body is kinematic only until the first frame of the fall, so what follows happens once,
    // while the engines fade on every frame.
    if (!body_->isKinematic()) return;
    endRoutines();
    body_->setKinematic(false);
    body_->gravity = true;
    body_->setVelocity(object().forward() * speed);
}

void bomberBehaviour::steer(const vec3& aim) {
    const float time = engine().clock.frameTime(), part = std::min(3 * time, 1.0f);
    const float off = platform::angleBetween(object().angles().y, platform::yawOf(aim - object().position()));
    // Beyond 90 degrees the sine would shrink again: at 150 it is 0.5, though the turn should be
    // full.
    const float wanted = std::abs(off) > 90 ? std::copysign(1.0f, off) : std::sin(off * platform::degreesToRadians);
    const float turn = flyAway ? 0 : std::clamp(wanted, -maxSteer, maxSteer);
    rotateSpeed_ = platform::lerp(rotateSpeed_, turn, part);
    // Full steer is 200 degrees per second, so a `maxSteer` of 0.5 allows 100.
    object().setRotation(platform::yawRotation(object().angles().y + rotateSpeed_ * 200 * time));
    if (!angler_) return;
    // Only the `angler_` child rolls, so the heading stays untouched. A turn of 0.5 at speed 10
    // banks by -27.5 degrees; at speed 20 it would be -55 and stops at -35.
    const float bank = std::clamp(turn * speed * -5.5f, -steepestBank, steepestBank);
    // Taken as a signed angle from 0, so that 350 eases back as -10, the short way.
    const float roll = platform::angleBetween(0, platform::anglesOf(angler_->localRotation()).z);
    angler_->setLocalRotation(platform::rotationOf(0, 0, platform::lerp(roll, bank, part)));
}

/// Whoever is ahead and near enough.
void bomberBehaviour::attack(const SceneObject& prey) {
    const vec3 way = prey.position() - object().position();
    // The cosine of the angle to the prey, height included; the limit is 0.5. In level flight,
    // prey 10 ahead and 20 below gives 0.45 and is too steep.
    const float ahead = glm::dot(platform::normalized(way), object().forward());
    const bool isInFront = ahead > std::cos(attacksWithin * platform::degreesToRadians);
    const double now = engine().clock.now();
    const float distance = levelDistance(prey.position(), object().position());
    if (!isInFront || distance > (isUfo ? rocketsFrom : bombsFrom) ||
        now - shootTime_ < (isUfo ? rocketsEach : bombsEach))
        return;
    // Set before the routine starts, so the pause counts from the first shot and the next frame
    // starts no second attack.
    shootTime_ = now;
    run(isUfo ? shootRockets() : dropBombs());
}

Routine bomberBehaviour::dropBombs() {
    const SceneObject* bay = object().findTagged("bombPosition");
    // Without a bay nothing drops. The first bomb falls at once, the others 0.2 s apart, which
    // lays them out along the way.
    for (int i = 0; bay && i < bombsAmount; ++i) {
        launch(bomb, object(), bay->position(), object().rotation(), object().forward() * speed);
        co_await seconds(0.2f);
    }
}

Routine bomberBehaviour::shootRockets() {
    for (SceneObject* point : object().allTagged("laserPoint")) {
        co_await seconds(0.3f);
        // Asked again after each wait, since the prey may be out of fire by then; that ends the
        // salvo.
        SceneObject* prey = police_->underFire();
        if (!prey) co_return;
        playSoundAt(object(), "alienLaser");
        launch(apacheRocket, object(), point->position(), object().rotation(), object().forward() * speed,
               [&](SceneObject& fired) {
                   auto* rocket = fired.get<game::apacheRocket>();
                   rocket->byCop = true;
                   rocket->target = prey;
                   rocket->damage = rocketDamage;
               });
    }
}

// Takes it away at once, without the fall of a wreck, and counts towards the quest.
void bomberBehaviour::shootDownUfo() {
    object().setActive(false);
    tellDeed(scene(), mainQuests::alienHunter);
}

}  // namespace game
