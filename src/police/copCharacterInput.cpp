#include "police/copCharacterInput.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/physics/characterController.h"
#include "platform/render/meshRenderer.h"
#include "police/chaseWays.h"
#include "police/copsManager.h"
#include "police/policeUnits.h"
#include "weapons/officerWeapon.h"

/// An officer from the moment he appears until he is left behind: whom he follows, and how he runs there.
namespace game {

namespace {

constexpr float releaseDistance = 35, rocketMansDistance = 80;  // units from the player
constexpr float guardsUntil = 18;                               // units: a guard at a road block leaves his post
constexpr float turning = 200;                                  // degrees/s

}  // namespace

copCharacterInput::copCharacterInput()
    : swimmer({.standsUpTo = 6, .rdForce = 200, .touchesAfter = 0.1f, .liesFor = 2, .liesAnew = true}) {
    offer("correctPosition", &copCharacterInput::correctPosition);
    offer("enableShoot", &copCharacterInput::enableShoot);
}

void copCharacterInput::onEnable() {
    police = find<copsManager>("copsManager");
    ways = find<chaseWays>("copsManager");
    gameManager = find<Run>("gameManager");
    cancelDelayed();
    if (isInWater || isJumpingWater) leaveWater();
    isClimbing = isPreClimbing = exitWater = false;
    goToSelectedCar = mainOfficer = leavesIt = orientCharacter = canOpen = false;
    isShooting = activated = canShout = false;
    canTurn = true;
    ride = nullptr;
    speed = holdsFor = 0;
    closeAt = -1;
    if (scene().isMatch) targetSpeed = std::max(targetSpeed, 7.5f);  // players on foot run faster there
    stance = Stance::runs;
    platform::Random& random = engine().random;
    spread = {random.range(-3.0f, 3.0f), 0, random.range(-3.0f, 3.0f)};
    hangingRotateSpeed = hangOut ? 40 * random.range(-5.0f, 5.0f) : 0;
    delay(&copCharacterInput::resetShout, static_cast<float>(random.range(1, 20)));
    if (auto* walker = controller()) walker->switchOn(false);
    if (isRocketMan) activateCharacter();
}

void copCharacterInput::activateCharacter() {
    object().setParent(nullptr);
    if (auto* walker = controller()) walker->switchOn(true);
    activated = true;
}

/// The move has shown him a little farther on than where he stood.
void copCharacterInput::correctPosition() {
    const bool jumped = animator()->state() == "jumpOut";
    activateCharacter();
    controller()->move(jumped ? object().forward() * 1.5f : object().right() * -0.2f);
}

void copCharacterInput::makeRagdoll(bool byBox) {
    if (isRocketMan) return;
    isShooting = false;
    stance = Stance::runs;
    person::makeRagdoll(byBox);
}

/// Whoever was knocked down at the door of his vehicle or on guard does not go back there.
void copCharacterInput::getMoving() {
    person::getMoving();
    activateCharacter();
}

void copCharacterInput::onFrame() {
    const SceneObject* player = gameManager ? gameManager->controlled() : nullptr;
    if (!player || !police || releaseWhenLeft(*player)) return;
    if (auto* moves = animator()) moves->setBool("rocketMan", isRocketMan);
    if (isRocketMan && !gameManager->isFlying()) return flyOff();
    if (!activated) return wait(*player);
    if (characterDisabled) return;
    hunt();
    if (!object().isActive()) return;  // he has got in
    if (canTurn && !exitWater && !orientCharacter) steer();
    const float hovers = scene().isMatch ? 1.5f : 0;  // units/s
    go(object().forward() * (isRocketMan ? hovers : speed));
    if (auto* moves = animator()) moves->setFloat("Speed", speed);
}

/// Rockets only go after aircraft: once the player has landed and got out, he is of no use.
void copCharacterInput::flyOff() {
    constexpr float climbs = 10;  // units/s
    controller()->move(vec3(0, climbs * engine().clock.frameTime(), 0));
}

/// Nobody sees how he goes back to his pool. A guard belongs to his road block.
bool copCharacterInput::releaseWhenLeft(const SceneObject& player) {
    const float most = !isRocketMan ? releaseDistance : gameManager->isFlying() ? rocketMansDistance : 0;
    if (object().parent() || glm::distance(player.position(), object().position()) <= most) return false;
    const auto* skin = object().getInChildren<platform::MeshRenderer>();
    if (skin && skin->isSeen()) return false;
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
                     platform::yawRotation(object().angles().y + hangingRotateSpeed * time));
    if (object().position().y >= letsGo) return;
    activateCharacter();
    animator()->setTrigger("hitGround");
}

void copCharacterInput::hunt() {
    SceneObject* prey = police->hunted();
    if (auto* weapon = get<officerWeapon>()) weapon->target = prey;
    if (isShooting) fire();
    if (!prey || (gameManager->isGameOver && !orientCharacter)) return runTo(targetPosition, 0);
    if (isInWater || isJumpingWater) return runTo(prey->position(), swimSpeed);
    if (ride && ride->isActive()) return getIn();
    if ((mainOfficer || orientCharacter) && canArrest(*prey)) return walkToArrest(*prey);
    goToSelectedCar = false;
    keepDistance(*prey);
}

/// Back into his vehicle, from whichever side he comes. It goes on as soon as he sits in it.
void copCharacterInput::getIn() {
    constexpr float reach = 0.8f;  // units
    const SceneObject* seat = ride->findTagged("copPosition");
    if (!seat) return;
    vec3 door = ride->toLocal(seat->position());
    door.x = std::copysign(door.x, ride->toLocal(object().position()).x);
    door = ride->toWorld(door);
    runTo(door, targetSpeed);
    if (glm::distance(door, object().position()) < reach) object().setActive(false);
}

// --- feet

/// Around houses he takes the street, as all do. Close to his aim he turns before he runs on, or he would circle it.
void copCharacterInput::runTo(const vec3& place, float pace) {
    const vec3 from = object().position();
    const float distance = glm::distance(place, from);
    targetPosition = distance < 8 || !ways || ways->isOpen(from, place) ? place : ways->next(from);
    if (distance < 4) {
        const float off = platform::angleBetween(object().angles().y, platform::yawOf(place - from));
        pace *= std::max(std::cos(off * platform::degreesToRadians), 0.1f);
    }
    speed = platform::lerp(speed, pace, std::min(5 * engine().clock.frameTime(), 1.0f));
}

/// The farther his way lies beside him, the faster he turns. Whoever aims only walks up to where he stands and shoots:
/// his prey's own vehicle is not in his way, or he would look past it.
void copCharacterInput::steer() {
    const vec3 way = targetPosition - object().position();
    if (std::abs(way.x) + std::abs(way.z) < 0.1f) return;
    const float spared = stance == Stance::runs ? 0 : standsFrom;
    const vec3 goal = platform::moveTowards(targetPosition, object().position(), spared);
    const float off = platform::angleBetween(object().angles().y, platform::yawOf(way) + detour(goal));
    const float share = std::abs(off) > 90 ? std::copysign(1.0f, off) : std::sin(off * platform::degreesToRadians);
    const float turn = share * turning * engine().clock.frameTime();
    object().setRotation(platform::yawRotation(object().angles().y + turn));
}

void copCharacterInput::onPhysicsStep() {
    skipFrame = !skipFrame;
    if (skipFrame || !activated || characterDisabled || isRocketMan) return;
    lookAhead();
}

}  // namespace game
