#include "police/copCharacterInput.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "core/layers.h"
#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/physics/characterController.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "police/copsManager.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/officerWeapon.h"

/// An officer from the moment he appears until he is left behind: whom he follows, and how he runs there.
namespace game {

namespace {

constexpr float releaseDistance = 35, rocketMansDistance = 80;  // units from the player
constexpr float guardsUntil = 18;                               // units: a guard at a road block leaves his post
constexpr float turning = 200, running = 6;                     // degrees/s, units/s

}  // namespace

copCharacterInput::copCharacterInput()
    : swimmer({.standsUpTo = 6, .rdForce = 200, .touchesAfter = 0.1f, .liesFor = 2, .liesAnew = true}) {
    offer("correctPosition", &copCharacterInput::correctPosition);
    offer("enableShoot", &copCharacterInput::enableShoot);
}

void copCharacterInput::onEnable() {
    police_ = find<copsManager>("copsManager");
    gameManager_ = find<Run>("gameManager");
    cancelDelayed();
    goToSelectedCar = orientCharacter_ = canOpen_ = wasHeldUp_ = false;
    isShooting = activated_ = canShout_ = false;
    speed = goesAlong_ = 0;
    if (scene().isMatch) targetSpeed = std::max(targetSpeed, 7.5f);  // players on foot run faster there
    stance_ = Stance::runs;
    platform::Random& random = engine().random;
    spread_ = {random.range(-3.0f, 3.0f), 0, random.range(-3.0f, 3.0f)};
    hangingRotateSpeed_ = hangOut ? 40 * random.range(-5.0f, 5.0f) : 0;
    delay(&copCharacterInput::resetShout, static_cast<float>(random.range(1, 20)));
    if (auto* walker = controller()) walker->switchOn(false);
    if (isRocketMan) activateCharacter();
}

void copCharacterInput::activateCharacter() {
    object().setParent(nullptr);
    if (auto* walker = controller()) walker->switchOn(true);
    activated_ = true;
}

/// The move has shown him a little farther on than where he stood. It ends at once, or he would be seen as far again.
void copCharacterInput::correctPosition() {
    const bool jumped = animator()->state() == "jumpOut";
    animator()->play("stand");
    activateCharacter();
    controller()->move(jumped ? object().forward() * 1.5f : object().right() * -0.2f);
}

void copCharacterInput::makeRagdoll(bool byBox) {
    if (isRocketMan) return;
    isShooting = false;
    stance_ = Stance::runs;
    person::makeRagdoll(byBox);
}

/// Whoever was knocked down at the door of his vehicle or on guard does not go back there.
void copCharacterInput::getMoving() {
    person::getMoving();
    activateCharacter();
}

void copCharacterInput::onFrame() {
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    if (!player || !police_ || releaseWhenLeft(*player)) return;
    if (auto* moves = animator()) moves->setBool("rocketMan", isRocketMan);
    if (!activated_) return wait(*player);
    if (characterDisabled) return;
    hunt();
    if (canTurn && !exitWater && !orientCharacter_) steer();
    const float hovers = scene().isMatch ? 1.5f : 0;  // units/s
    go(object().forward() * (isRocketMan ? hovers : speed));
    if (auto* moves = animator()) moves->setFloat("Speed", speed);
}

/// Nobody sees how he goes back to his pool. A guard belongs to his road block.
bool copCharacterInput::releaseWhenLeft(const SceneObject& player) {
    const float most = isRocketMan ? rocketMansDistance : releaseDistance;
    if (object().parent() || glm::distance(player.position(), object().position()) <= most) return false;
    const auto* skin = object().getInChildren<platform::MeshRenderer>();
    if (skin && skin->isSeen()) return false;
    if (mainOfficer) leaveToColleague();
    object().setActive(false);
    return true;
}

/// On his rope, at the door of his vehicle, or on guard.
void copCharacterInput::wait(const SceneObject& player) {
    const float time = engine().clock.frameTime();
    const vec3 place = object().position();
    if (object().parent() && glm::distance(player.position(), place) < guardsUntil) return activateCharacter();
    if (!hangOut) return;
    constexpr float sliding = 5, letsGo = 1;  // units/s, units above the ground
    object().setPose(place - vec3(0, sliding * time, 0),
                     platform::yawRotation(object().angles().y + hangingRotateSpeed_ * time));
    if (object().position().y >= letsGo) return;
    activateCharacter();
    animator()->setTrigger("hitGround");
}

void copCharacterInput::hunt() {
    SceneObject* prey = police_->hunted();
    if (auto* weapon = get<officerWeapon>()) weapon->target = police_->underFire();
    if (isShooting) fire();
    if (!prey) return runTo(targetPosition_, 0);
    const auto* walker = prey->get<swimmer>();
    const bool isOver = walker && walker->characterDisabled && gameManager_->isGameOver;
    const vec3 aim = isOver ? 2.0f * object().position() - prey->position() : prey->position();
    if (isInWater) return runTo(aim, swimSpeed);
    if (isOver) return runStraight(aim);
    if (isJumpingWater || (walker && walker->isInWater)) return runStraight(prey->position());
    if (!(mainOfficer || orientCharacter_) || !prey->get<vehiclePhysics>()) return keepDistance(*prey);
    canArrest(*prey) ? walkToArrest(*prey) : runStraight(prey->position());
}

/// After a swimmer, up to a vehicle that he can't open, or away from who lies there when all is over.
void copCharacterInput::runStraight(const vec3& place) {
    take(Stance::runs);
    runTo(place, targetSpeed);
}

// --- feet

/// Straight on. Close to his aim he turns before he runs on, or he would circle it. Nobody stands quite still.
void copCharacterInput::runTo(vec3 place, float pace) {
    const vec3 from = object().position();
    place = wayPast(place);
    const float time = engine().clock.frameTime(), distance = glm::distance(place, from);
    targetPosition_ = place;
    if (distance < 4) {
        const float off = platform::angleBetween(object().angles().y, platform::yawOf(place - from));
        pace *= std::max(std::cos(off * platform::degreesToRadians), 0.1f);
    }
    speed = platform::lerp(platform::lerp(speed, running, std::min(time, 1.0f)), pace, std::min(5 * time, 1.0f));
}

/// Whoever runs against something, such as the car he came in, goes along it until his way is free: first to the end
/// that is nearer, and where he is held up again, to the other one. An arrest he then leaves to a colleague.
vec3 copCharacterInput::wayPast(const vec3& aim) {
    constexpr float sight = 4, ahead = 3;  // units
    const bool turns = isHeldUp();
    if (!turns && goesAlong_ == 0) return aim;
    const vec3 from = object().position(), up(0, 1, 0), way = platform::level(aim - from);
    const auto hit = engine().physics.raycast(from + up * 0.5f, way, std::min(glm::distance(aim, from), sight),
                                              platform::seenLayers, platform::Triggers::hidden, &object());
    const bool isThere = hit && !goToSelectedCar && &hit.collider->object().root() == police_->hunted();
    const bool isFree = !hit && gotOnAt_ == engine().clock.now();  // `isHeldUp` has just set it: he gets on
    if (isThere || isFree) {
        goesAlong_ = 0;
        return aim;
    }
    const vec3 along = platform::level(glm::cross(up, hit ? hit.normal : -way));
    if (goesAlong_ == 0)
        goesAlong_ = hit && glm::dot(along, (from + aim) / 2.0f - hit.collider->centre()) < 0 ? -1.0f : 1.0f;
    else if (turns)
        goesAlong_ = -goesAlong_;
    if (turns && goToSelectedCar && std::exchange(wasHeldUp_, !wasHeldUp_)) leaveToColleague();
    return from + along * goesAlong_ * ahead;
}

/// Again and again, as long as he runs and doesn't get on.
bool copCharacterInput::isHeldUp() {
    constexpr float runs = 1.5f, patience = 0.4f, turnsRound = 0.6f;  // units/s, s, s
    const double now = engine().clock.now();
    if (speed < runs || glm::length(controller()->velocity()) > speed / 3) gotOnAt_ = std::max(gotOnAt_, now);
    if (now - gotOnAt_ < patience) return false;
    gotOnAt_ = now + turnsRound;
    return true;
}

/// The farther his way lies beside him, the faster he turns; past what stands there he turns as fast as he can.
void copCharacterInput::steer() {
    const vec3 way = targetPosition_ - object().position();
    if (std::abs(way.x) + std::abs(way.z) < 0.1f) return;
    const float off = platform::angleBetween(object().angles().y, platform::yawOf(way));
    float turn = std::abs(off) > 90 ? std::copysign(1.0f, off) : std::sin(off * platform::degreesToRadians);
    if (goToSelectedCar && turn != 0) turn = std::copysign(std::max(std::abs(turn), 0.5f), turn);
    const bool isAhead = std::abs(off) < 90;  // else he would run on along a railing for ever
    if (!isInWater && isAhead && (mainOfficer ? glm::length(way) > 5 : speed > 3)) {
        const float left = lookAside(-1), right = lookAside(1);
        if (std::min(left, right) < INFINITY) turn = left < right ? 1.0f : -1.0f;
    }
    turn *= turning * engine().clock.frameTime();
    object().setRotation(platform::yawRotation(object().angles().y + turn));
}

/// Units to what never moves, past one of his shoulders.
float copCharacterInput::lookAside(float side) const {
    constexpr float aside = 20, reach = 4;  // degrees, units
    constexpr platform::LayerMask things = platform::seenLayers & ~platform::layerBit(carSelect) &
                                           ~platform::layerBit(character) & ~platform::layerBit(peasant);
    const vec3 shoulder = object().toWorld({0.4f * side, 0.4f, -0.5f});
    const auto hit = engine().physics.raycast(shoulder, platform::yawDirection(object().angles().y + aside * side),
                                              reach, things, platform::Triggers::hidden, &object());
    return hit && !hit.collider->body() ? hit.distance : INFINITY;
}

void copCharacterInput::onPhysicsStep() {
    skipFrame_ = !skipFrame_;
    if (skipFrame_ || !activated_ || characterDisabled || isRocketMan) return;
    lookAhead();
}

}  // namespace game
