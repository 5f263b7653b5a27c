/*
 * Runs a pedestrian in two loops that share newSteer_, speed_ and a few flags. The physics step
 * decides: it retires him when he is far from the player, lets him sleep while unseen, and
 * otherwise picks pace and direction. The frame then turns and moves him by what was decided.
 * Leaps, water, taxi waiting and leaving a car each bypass part of this by their flag. He is
 * reused from a pool, so switching him on must clear what his last outing left.
 */
#include "traffic/peasantInput.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/quests.h"
#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/physics/characterController.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "progression/questManager.h"
#include "services/sounds.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantManager.h"
#include "vehicles/vehicleBumber.h"
#include "world/Grid.h"

/// What a pedestrian does, and what vehicles do to him. `peasantInput_ways.cpp` says where he goes.
namespace game {

namespace {

constexpr float releaseDistance = 60;  // units from the player
constexpr float runningSpeed = 6;      // units/s
constexpr float runningTime = 3;       // s
constexpr float turning = 100;         // degrees/s
constexpr float gravity = 20;          // units/s²

}  // namespace

peasantInput::peasantInput() : person({.standsUpTo = 8}) {
    // The name "goRun" leads to leaveCar, not to the method goRun, so the walker is switched on
    // before he runs.
    offer("goRun", &peasantInput::leaveCar);
    offer("fluit", &peasantInput::fluit);
}

// randomWalk, fromVehicle and the target must be set before he is switched on, since they are read
// here or in the first steps after.
void peasantInput::onEnable() {
    gameManager_ = find<Run>("gameManager");
    grid_ = find<Grid>("gridManager");
    visibleBody_ = object().getInChildren<platform::MeshRenderer>();
    cancelDelayed();
    inWater = jumpAway = isRunning = dodging_ = false;
    isAwake_ = true;
    if (auto* moves = animator()) moves->switchOn(true);
    vehicleList_.clear();
    speed_ = baseSpeed;
    newSteer_ = fall_ = 0;
    // Somebody leaving a car keeps his walker off until leaveCar, and onFrame doesn't move him
    // before that.
    if (auto* walker = controller()) walker->switchOn(!fromVehicle);
    // Must precede goToSideAmount, which picks its range by inverse_.
    checkIfInverse();
    goToSideAmount();
}

void peasantInput::onDisable() {
    person::onDisable();
    cancelDelayed();  // or hundreds in their pool would go on choosing sides
    isTaxiPeasant = false;
    if (ripples_) ripples_->emitting = false;
}

void peasantInput::onPhysicsStep() {
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    if (!player) return;
    if (glm::distance(player->position(), object().position()) > releaseDistance) return object().setActive(false);
    // Only the flag falls here; wake isn't called, so the animator is left as it is. Once he is
    // enabled again and seen, the next line wakes him properly.
    if (characterDisabled || !visibleBody_) return void(isAwake_ = false);
    if (visibleBody_->isSeen() != isAwake_) wake(!isAwake_);
    if (!isAwake_) return;
    skipFrame_ = !skipFrame_;
    // Walkers and waiting customers decide in every other step, runners in each.
    if (skipFrame_ && !isRunning && !jumpAway) return;
    if (isTaxiPeasant) return waitForTaxi();
    if (inWater || jumpAway) return;
    choosePace();
    if (randomWalk)
        stroll();
    else
        followSidewalk();
}

/// Unseen he stands still, touches nothing and costs nothing.
void peasantInput::wake(bool awake) {
    isAwake_ = awake;
    if (auto* moves = animator()) moves->switchOn(awake);
    // Still in the car: coming into view must not switch on his walker before leaveCar does.
    const bool sitsInCar = fromVehicle && !isRunning;
    if (auto* walker = controller(); walker && !sitsInCar) walker->switchOn(awake);
}

void peasantInput::onFrame() {
    auto* walker = controller();
    if (!isAwake_ || !walker || !walker->isOn()) return;
    const float time = engine().clock.frameTime(), height = object().position().y;
    const float pace = isTaxiPeasant || inWater ? 0 : speed_;
    // A newSteer_ of 0.5 turns him 50 degrees in a second. During a leap his heading stays as
    // aboutToGetHit set it.
    if (!jumpAway) object().setRotation(platform::yawRotation(object().angles().y + newSteer_ * turning * time));
    vec3 motion = jumpAway ? evasion_ : object().forward() * pace;
    // On the ground the fall starts anew from one frame's worth, which still presses him down; in
    // the air it adds up, to about 10 units/s after half a second.
    fall_ = walker->isGrounded() ? gravity * time : fall_ + gravity * time;
    // Afloat, he drifts to waterLevel and slows as he nears it: with -1.5, a height of -2 gives 1
    // unit/s upwards, while 0.4 would give -3.8 and is held at -3.
    motion.y = !inWater ? -fall_ : std::clamp((waterLevel - height) * 2, -3.0f, 3.0f);
    walker->move(motion * time);
    if (auto* moves = animator()) moves->setFloat("speed", pace);
    if (inWater && ripples_) ripples_->object().setPosition(object().position() + vec3(0, 0.3f, 0));
}

// --- voice

void peasantInput::shout(const char* man, const char* woman) const {
    playSoundAt(object(), gender == 0 ? man : woman);
}

/// Some whistle as they walk.
void peasantInput::fluit() {
    canFluit_ = !canFluit_;
    if (canFluit_ && engine().random.range(0, 100) <= 9) shout("fluit", "fluit");
}

// --- pace

void peasantInput::goRun() {
    // Each call starts the 3 seconds again, so a second scare prolongs the run.
    isRunning = true;
    avoidJumpTime_ = engine().clock.now();
    setPace(true);
}

void peasantInput::choosePace() {
    // One who fled his car has no time limit and runs until he is switched off.
    if (!fromVehicle && engine().clock.now() > avoidJumpTime_ + runningTime) isRunning = false;
    // fearsVehicles stands first because it also updates vehicleList_; behind isRunning it would
    // be skipped during a run.
    const bool runs = fearsVehicles() || isRunning, ran = speed_ > baseSpeed;
    if (runs != ran) setPace(runs);
}

void peasantInput::setPace(bool runs) {
    speed_ = runs ? runningSpeed : baseSpeed;
    auto* moves = animator();
    if (!moves) return;
    // Clears the opposite trigger, so that one not yet used can't bring back the old gait later.
    moves->resetTrigger(runs ? "goWalk" : "goRun");
    moves->setTrigger(runs ? "goRun" : "goWalk");
}

// --- out of the car that the player has taken

void peasantInput::stepOutVehicle() {
    act("exitCar");
}

void peasantInput::leaveCar() {
    if (auto* walker = controller()) walker->switchOn(true);
    goRun();
}

// --- out of the way

/// Fast vehicles make him leap aside; before slow ones he steps back. A vehicle that steers away goes where he doesn't.
void peasantInput::aboutToGetHit(const vec3& fromPosition, float vehicleSpeed, int steerDirection) {
    if (characterDisabled || isTaxiPeasant || fromVehicle || jumpAway || inWater) return;
    constexpr float slow = 10, stepping = 3.5f, leaping = 10;  // units/s
    const int side = steerDirection != 0 ? steerDirection : engine().random.range(0, 100) <= 49 ? 1 : -1;
    // Square to the line between him and the vehicle: with the vehicle at yaw 0 and side 1 he goes
    // towards 90.
    const float way = platform::yawOf(fromPosition - object().position()) + 90.0f * static_cast<float>(side);
    jumpAway = true;
    dodging_ = vehicleSpeed < slow;
    evasion_ = platform::yawDirection(way) * (dodging_ ? stepping : leaping);
    // Who dodges faces against his motion and so walks backwards; who leaps faces where he goes.
    object().setRotation(platform::yawRotation(dodging_ ? way + 180 : way));
    act(dodging_ ? "dodge" : "jumpAway");
    // The time sets the distance: 3.5 units in 1 s for a dodge, 2 units in 0.2 s for a leap.
    delay(&peasantInput::stopJumpAway, dodging_ ? 1 : 0.2f);
    shout("angryMan", "angryWoman");
}

void peasantInput::stopJumpAway() {
    if (!characterDisabled) {
        // Undoes the backward stance, so he runs on in the direction he was dodging.
        if (dodging_) object().setRotation(platform::yawRotation(object().angles().y + 180));
        if (!inWater) goRun();
    }
    // With dodging_ cleared, a second call, as from the timer after makeRagdoll, doesn't turn him
    // round again.
    jumpAway = dodging_ = false;
}

void peasantInput::makeRagdoll(bool byBox) {
    // Comes before the person's own part, because stopJumpAway turns him only while
    // characterDisabled is false.
    if (dodging_) stopJumpAway();
    person::makeRagdoll(byBox);
}

void peasantInput::restoreChar() {
    // A leap that was cut short may have left its trigger set, and he would perform it on getting
    // up.
    if (auto* moves = animator())
        for (const char* trigger : {"jumpAway", "dodge"}) moves->resetTrigger(trigger);
    person::restoreChar();
}

void peasantInput::getMoving() {
    person::getMoving();
    goRun();
}

void peasantInput::triggerWater() {
    if (inWater || characterDisabled) return;
    inWater = true;
    // The last choice of pace while he swims, since the physics step returns before choosePace
    // when inWater is set.
    setPace(false);
    if (auto* moves = animator()) moves->setBool("inWater", true);
    // Spawned on his first swim and kept for later ones; onDisable merely stops the emitting.
    if (!ripples_)
        if (SceneObject* ripples = scene().spawn(engine().resources.load("effects/ripples"), object().position()))
            ripples_ = ripples->get<platform::ParticleSystem>();
    if (ripples_) ripples_->emitting = true;
}

// --- taxi

void peasantInput::makeTaxiPeasant() {
    // Lasts for one outing, as onDisable clears it.
    isTaxiPeasant = true;
    if (auto* moves = animator()) {
        moves->setBool("taxiPeasant", true);
        moves->setTrigger("taxiTrigger");
    }
}

/// Calls the player's taxi, and gets in once it is near.
void peasantInput::waitForTaxi() {
    constexpr float hears = 20, boards = 5, shoutEach = 5;  // units, units, s
    SceneObject* vehicle = gameManager_->carPlayer;
    const auto* driver = vehicle ? vehicle->get<driveTrafficCar>() : nullptr;
    // Otherwise he would go on turning by his last steer when there is no taxi.
    newSteer_ = 0;
    if (!driver || !driver->isTaxi) return;
    const auto* bumper = vehicle->get<vehicleBumber>();
    // A bus passes the isTaxi test above as well, but he doesn't shout for it, and boarding it
    // starts the other quest.
    const bool isTaxi = bumper && bumper->vehicleType == "taxi";
    const float distance = glm::distance(vehicle->position(), object().position());
    if (isTaxi && distance < hears && engine().clock.now() > taxiShoutTime_ + shoutEach) {
        taxiShoutTime_ = engine().clock.now();
        shout("taxiMan", "taxiWoman");
    }
    // His pace is 0 while he waits, so this turns him on the spot to face the vehicle.
    newSteer_ = 2 * bearingTo(object(), vehicle->position(), 0);
    if (distance >= boards) return;
    if (auto* manager = find<peasantManager>("peasantManager")) manager->performingTaxi = true;
    if (auto* quests = find<questManager>("questManager"))
        quests->setTaxiTarget(*vehicle, isTaxi ? mainQuests::taxiDriver : mainQuests::busDriver);
    // Switching off returns him to the pool, and lets peasantManager drop him as its customer.
    object().setActive(false);
}

}  // namespace game
