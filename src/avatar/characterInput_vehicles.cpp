#include <algorithm>
#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "core/deeds.h"
#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/network/networkView.h"
#include "platform/physics/rigidBody.h"
#include "services/cameraScript.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/setupTrafficCar.h"
#include "vehicles/boatInput.h"
#include "vehicles/drivingInput.h"
#include "vehicles/eventVehicleInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/vehicleBumber.h"

/// The player's character gets into vehicles and out of them.
namespace game {

namespace {

float doorPitch(const SceneObject& vehicle) {
    const auto* bumper = vehicle.get<vehicleBumber>();
    const std::string type = bumper ? bumper->vehicleType : "";
    return type == "casual" ? 2.0f : type == "suv" ? 0.8f : type == "vanOrTruck" ? 0.7f : type == "bus" ? 0.5f : 1.0f;
}

bool hovers(const SceneObject& vehicle) {
    const auto* car = vehicle.get<setupVehicle>();
    return car && car->stats().can(talents::hovers);
}

}  // namespace

// --- in

void characterInput::selectCar(SceneObject* newCar) {
    cancelEntering();
    if (!newCar) return;
    endJetPack();
    selectedCar = newCar->root();
    goToSelectedCar = isAutoWalking = true;
    passing_ = run(passObstacles());
}

/// One cancel ends all of it, or the vehicle would wait for ever.
void characterInput::cancelEntering() {
    endRoutine(passing_);
    endRoutine(steppingIn_);
    passing_ = steppingIn_ = 0;
    aside_ = 0;
    if (selectedCar) tellSteppingIn(false);
    if (isAtDoor())
        if (auto* moves = animator()) {
            moves->setBool("entering", false);
            moves->setTrigger("swimErrorCancel");
        }
    setSize(1);
    selectedCar = nullptr;
    goToSelectedCar = isAutoWalking = false;
    speed = maxSpeed;
}

/// Whatever holds him on his way he passes, by turns on either side and each time farther out. In the end he gives up.
Routine characterInput::passObstacles() {
    constexpr float patience = 0.4f, least = 0.4f, farther = 0.3f;  // s, units in this time, s
    constexpr int mostTries = 6;
    for (int tries = 1; tries <= mostTries;) {
        const vec3 before = object().position();
        co_await seconds(patience);
        if (characterDisabled || glm::distance(before, object().position()) > least) continue;
        aside_ = tries % 2 ? 90 : -90;
        co_await seconds(farther * static_cast<float>(tries++));
        aside_ = 0;
    }
    cancelEntering();
}

/// Straight to the nearer door, or to the vehicle itself where walls block both. What lies beside his way turns him at
/// least half as fast as he can, what lies behind him as fast as he can.
void characterInput::walkToSelectedCar() {
    if (!selectedCar) return cancelEntering();
    inputMultiplier = 1;
    const vec3 place = object().position();
    entrance_ = Entrance::nearest(*selectedCar, place);
    if (climbsInAnywhere()) return arrive();
    vec3 way = (entrance_.isFree(place.y) ? entrance_.position() : selectedCar->position()) - place;
    way.y = 0;
    const float distance = glm::length(way);
    constexpr float turning = 540, slowsFrom = 1.5f, arrives = 0.5f;  // degrees/s, then units
    const float off = platform::angleBetween(object().angles().y, platform::yawOf(way) + aside_), size = std::abs(off);
    const float share = size > 90 ? 1 : std::max(std::sin(size * platform::degreesToRadians), 0.5f);
    const float turn = std::copysign(std::min(share * turning * engine().clock.frameTime(), size), off);
    object().setRotation(platform::yawRotation(object().angles().y + turn));
    if (distance >= slowsFrom) return;
    const auto* body = selectedCar->get<platform::RigidBody>();
    speed = std::min(maxSpeed, (body ? glm::length(body->velocity()) : 0) + maxSpeed * distance * 0.5f);
    if (distance < arrives) arrive();
}

void characterInput::arrive() {
    isAutoWalking = false;
    endRoutine(passing_);
    if (!isLocked()) return endJetPack();
    cancelEntering();
    tellNews(scene(), translatedNow(engine(), 154, "vehicle locked * key needed"), false);
}

/// The clown lends his car to his own kind only.
bool characterInput::isLocked() const {
    const auto* vehicle = selectedCar->get<eventVehicleInput>();
    const auto* person = get<setupPerson>();
    return vehicle && vehicle->activity == Activity::clown && !(person && person->stats().can(knacks::isClown));
}

/// Between two walls he gets in wherever he reaches the vehicle.
bool characterInput::climbsInAnywhere() const {
    constexpr float chest = 0.6f, reach = 0.7f;  // units
    const vec3 place = object().position();
    if (entrance_.isFree(place.y)) return false;
    const auto found = engine().physics.overlapSphere(place + vec3(0, chest, 0), reach);
    return std::ranges::any_of(found, [&](const auto* near) { return &near->object().root() == selectedCar; });
}

/// Stands at the door, turned towards it, wherever the vehicle rolls; then gets in.
void characterInput::lineUp() {
    const auto* health = selectedCar ? selectedCar->get<healthManager>() : nullptr;
    if (!selectedCar || (health && health->currentHealth < 0)) return cancelEntering();
    const bool isBoat = selectedCar->get<boatInput>() || (isInWater && hovers(*selectedCar));
    if (isBoat || (!steppingIn_ && climbsInAnywhere())) return sitDown();
    const float part = std::min(15 * engine().clock.frameTime(), 1.0f);
    const float towards = selectedCar->angles().y + (entrance_.isLeft ? 90.0f : -90.0f);
    const float yaw = platform::lerpAngle(object().angles().y, towards, part);
    const vec3 place = object().position(), goal = entrance_.position();
    object().setPose(platform::lerp(place, {goal.x, place.y, goal.z}, part), platform::yawRotation(yaw));
    if (shrinks_) makeSmall();
    if (!steppingIn_ && std::abs(platform::angleBetween(yaw, towards)) < 5) steppingIn_ = run(stepIn());
}

Routine characterInput::stepIn() {
    struct Steps {
        float opens, shrinks, sits;  // s after the one before
    };
    const bool hasDoor = entrance_.kind == Entrance::Kind::door;
    const Steps steps = hasDoor                                    ? Steps{0.2f, 0.5f, 0.5f}
                        : entrance_.kind == Entrance::Kind::upward ? Steps{0, 0.3f, 0.3f}
                                                                   : Steps{0, 0.3f, 0.1f};
    tellSteppingIn(true);
    if (auto* moves = animator()) {
        moves->setBool("EnteringRight", !entrance_.isLeft);
        moves->setBool("entering", true);
        moves->setTrigger(hasDoor ? "stapIn" : "stapInStrange");
    }
    co_await seconds(steps.opens);
    playSound(scene(), "openDoor", doorPitch(*selectedCar));
    entrance_.openDoor(steps.shrinks + steps.sits);
    co_await seconds(steps.shrinks);
    shrinks_ = true;
    co_await seconds(steps.sits);
    playSound(scene(), "closeDoor", doorPitch(*selectedCar));
    steppingIn_ = 0;
    sitDown();
}

/// The vehicle is the player's now, and the character is gone until he gets out.
void characterInput::sitDown() {
    SceneObject& vehicle = *selectedCar;
    if (isInWater || isJumpingWater) leaveWater();
    tellSteppingIn(false);
    setSize(1);
    selectedCar = nullptr;
    goToSelectedCar = isAutoWalking = false;
    if (!gameManager) return;
    if (auto* traffic = vehicle.get<setupTrafficCar>()) traffic->entersLeft = entrance_.isLeft;
    gameManager->enterCar(vehicle);
    if (auto* looks = get<setupPerson>()) looks->sitIn(vehicle);
    object().setActive(false);
}

/// The vehicle waits for him, and one looks through nothing for him any more: it is meant to hide him.
void characterInput::tellSteppingIn(bool on) {
    if (auto* traffic = selectedCar->get<driveTrafficCar>()) traffic->steppingIn = on;
    if (auto* car = selectedCar->get<drivingInput>()) car->steppingIn = on;
    if (auto* camera = find<cameraScript>("MainCamera")) camera->boarded = on ? selectedCar.get() : nullptr;
}

void characterInput::makeSmall() {
    constexpr float shrinking = 8;  // 1/s
    if (auto* moves = animator()) {
        SceneObject& figure = moves->object();
        figure.setLocalScale(figure.localScale() * std::max(0.05f, 1 - shrinking * engine().clock.frameTime()));
    }
}

void characterInput::setSize(float size) {
    shrinks_ = false;
    if (auto* moves = object().getInChildren<platform::Animator>(true)) moves->object().setLocalScale(vec3(size));
}

// --- out

void characterInput::stepOut(bool isHeli, bool isLeft) {
    cancelEntering();
    if (animObj) animObj->setActive(true);
    if (!platform::isMine(object())) return;
    speed = maxSpeed;
    auto* moves = animator();
    if (moves && !isHeli) moves->setTrigger("carExit");
    if (SceneObject* vehicle = gameManager ? gameManager->carPlayer.get() : nullptr) {
        Entrance::of(*vehicle, isLeft).openDoor(0.4f, true);
        if (SceneObject* rider = vehicle->findTagged("Helm", true)) rider->setActive(false);
    }
    invulnerable = true;
    cancelDelayed(&characterInput::invulnerableFalse);
    delay(&characterInput::invulnerableFalse, 1);
}

}  // namespace game
