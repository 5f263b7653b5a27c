#include "online/sharedWalker.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "online/packed.h"
#include "online/sharedCar.h"
#include "people/person.h"
#include "platform/animation/animator.h"
#include "platform/network/networkView.h"
#include "platform/physics/characterController.h"

namespace game {

namespace {

constexpr float catchesUp = 12;                     // 1/s
constexpr float lost = 6;                           // units off: he is put there
constexpr double guessesFor = 0.3;                  // s of silence in which he goes on
constexpr float yawSteps = 0.5f, paceSteps = 0.1f;  // degrees, units/s
constexpr float fastest = 10;                       // units/s, of legs

// What can be told of him, in steps: the legs of a faster one would never stop moving. The last is for letters.
constexpr platform::Within yaws{-360 / yawSteps, 360 / yawSteps}, paces{0, 20 / paceSteps}, moveNames{0, 32};

}  // namespace

void sharedWalker::onCreate() {
    auto* view = get<platform::NetworkView>();
    view->writePose = [this](platform::MessageWriter& writer) { write(writer); };
    view->readPose = [this](platform::MessageReader& reader) { read(reader); };
    if (view->isMine()) return;
    // His own game says what he runs into and what hits him.
    if (auto* body = get<platform::CharacterController>()) body->setDetectsCollisions(false);
}

void sharedWalker::getOut(const SceneObject& vehicle) {
    const auto* car = vehicle.get<sharedCar>();
    const bool isKnown = car && car->isPlaced();
    place_ = isKnown ? car->driversDoor() : vehicle.position();
    told_ = isKnown ? engine().network.rooms.now() : 0;
    // On a bad line he may sit in the next one before there is news of him.
    object().setPose(place_, vehicle.rotation());
}

void sharedWalker::onFrame() {
    const auto* walker = get<person>();
    if (platform::isMine(object()) || !isTold_ || (walker && walker->characterDisabled)) return;
    const double age = std::clamp(engine().network.rooms.now() - told_, 0.0, guessesFor);
    const vec3 there = place_ + speed_ * static_cast<float>(age);
    const vec3 here = object().position();
    const float part = glm::distance(here, there) > lost ? 1 : std::min(catchesUp * engine().clock.frameTime(), 1.0f);
    object().setPose(glm::mix(here, there, part),
                     platform::yawRotation(platform::lerpAngle(object().angles().y, yaw_, part)));
}

// --- news

void sharedWalker::write(platform::MessageWriter& writer) const {
    const auto* moves = object().getInChildren<platform::Animator>();
    const auto* body = get<platform::CharacterController>();
    writer(packedPlace(object().position()), packedSpeed(body ? body->velocity() : vec3(0)),
           static_cast<int>(std::lround(object().angles().y / yawSteps)), moves ? moves->state() : std::string(),
           static_cast<int>(std::lround(moves ? moves->value("Speed") / paceSteps : 0)));
}

void sharedWalker::read(platform::MessageReader& reader) {
    packedPlace place;
    packedSpeed speed;
    int yaw = 0, pace = 0;
    std::string state;
    reader(place, speed);
    reader.within(yaws, yaw);
    reader.within(moveNames, state);
    reader.within(paces, pace);
    if (!reader.isWhole() || !object().isActive()) return;  // hidden: the news of how he gets out is still to come
    const double now = engine().network.rooms.now();
    if (told_ > 0 && !leaps_.allow(scene(), place_, place.value(), fastest * (now - told_))) return;
    place_ = place.value();
    speed_ = atMost(speed.value(), fastest);
    yaw_ = static_cast<float>(yaw) * yawSteps;
    told_ = now;
    if (!std::exchange(isTold_, true)) object().setPose(place_, platform::yawRotation(yaw_));
    if (auto* diver = get<characterInput>()) diver->showParachute(state == "glide");
    auto* moves = object().getInChildren<platform::Animator>();
    if (!moves) return;
    moves->setFloat("Speed", static_cast<float>(pace) * paceSteps);
    const auto* walker = get<person>();
    if (moves->state() != state && !(walker && walker->characterDisabled)) moves->play(state);
}

}  // namespace game
