#include "online/sharedCar.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "core/run.h"
#include "online/packed.h"
#include "platform/network/networkView.h"
#include "platform/physics/rigidBody.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float step = platform::Clock::physicsStep;
constexpr float wayPerStep = 1 / 10.0f, wayNearPlayer = 1 / 25.0f;  // of the missing way, worked off in each step
constexpr float speedPerStep = 1 / 5.0f;                            // of the missing speed
constexpr float nearPlayer = 4.5f;                                  // units: both can touch
constexpr float lost = 8;                                           // units off: it is put there
constexpr float beyondWorld = 55;   // units from the player, where no world stands that could carry it
constexpr float inWater = -1;       // units: nothing else is so low
constexpr float waterDrag = 5;      // 1/s
constexpr float memory = 1;         // s
constexpr float guessesFor = 0.5f;  // s of silence in which a carried one goes on
constexpr float restInterval = 1;   // s between two words about a standing car

constexpr float fastestCar = 100, fastestFlier = 60, fastestSpin = 20;  // units/s, with all that boosts it; radians/s
constexpr platform::Within ages{-1, 10};                                // s, of news; clocks differ a little

/// What a driver does with his car, and what his role and his power-ups make of it; each in steps of its own.
struct Control {
    float vehiclePhysics::*field;
    float step;
    platform::Within steps;
};
constexpr Control driving[] = {
    {&vehiclePhysics::throttleInput, 0.02f, {-50, 50}}, {&vehiclePhysics::brakeInput, 0.02f, {0, 50}},
    {&vehiclePhysics::handbrakeInput, 0.02f, {0, 50}},  {&vehiclePhysics::steerInput, 0.02f, {-100, 100}},
    {&vehiclePhysics::tireFriction, 0.05f, {0, 400}},   {&vehiclePhysics::handlingBias, 0.05f, {0, 200}},
    {&vehiclePhysics::maxDriveSlip, 0.25f, {0, 400}},   {&vehiclePhysics::maxSteerAngle, 1, {0, 90}},
    {&vehiclePhysics::maxSpeedForward, 0.5f, {0, 400}}, {&vehiclePhysics::maxDriveForce, 500, {0, 2000}},
};

/// The turn that leads from one rotation to another, in radians about the world's axes.
vec3 turnBetween(const quat& from, const quat& to) {
    quat way = to * glm::conjugate(from);
    if (way.w < 0) way = -way;
    const vec3 axis(way.x, way.y, way.z);
    const float sine = glm::length(axis);
    return sine < 1e-5f ? 2.0f * axis : axis / sine * (2 * std::atan2(sine, way.w));
}
quat turned(const quat& rotation, const vec3& turn) {
    const float angle = glm::length(turn);
    return angle < 1e-6f ? rotation : glm::normalize(glm::angleAxis(angle, turn / angle) * rotation);
}

}  // namespace

void sharedCar::onCreate() {
    static_assert(std::size(driving) == controls);
    body_ = get<platform::RigidBody>();
    wheels_ = get<vehiclePhysics>();
    auto* view = get<platform::NetworkView>();
    if (!view->owner()) told_ = {.time = engine().network.rooms.now(), .place = object().position()};
    view->writePose = [this](platform::MessageWriter& writer) { write(writer); };
    view->readPose = [this](platform::MessageReader& reader) { read(reader); };
}

// --- time

/// Bodies stand a little behind the frame: one to two steps when a step begins, less than one when the frame ends. Told
/// apart to some milliseconds, or all cars would be a little ahead in the games of fast machines.
void sharedCar::keepTime() {
    const platform::Clock& clock = engine().clock;
    gameTime_ = std::clamp(gameTime_ + step, clock.now() - clock.frameTime() - step, clock.now() - step);
}

/// The room's time for which the bodies stand as a physics call finds them.
double sharedCar::stepTime() const {
    return engine().network.rooms.now() - (engine().clock.now() - gameTime_);
}

sharedCar::Moment sharedCar::now() const {
    return {stepTime(), object().position(), object().rotation(), body_->velocity(), body_->angularVelocity()};
}

void sharedCar::remember() {
    past_.push_back(now());
    while (past_.front().time < past_.back().time - memory) past_.pop_front();
}

sharedCar::Moment sharedCar::at(double time) const {
    const auto after =
        std::find_if(past_.begin(), past_.end(), [&](const Moment& moment) { return moment.time >= time; });
    if (after == past_.begin()) return past_.front();
    if (after == past_.end()) return past_.back();
    const Moment &a = *(after - 1), &b = *after;
    const auto part = static_cast<float>((time - a.time) / (b.time - a.time));
    return {time, glm::mix(a.place, b.place, part), glm::slerp(a.rotation, b.rotation, part),
            glm::mix(a.speed, b.speed, part), glm::mix(a.spin, b.spin, part)};
}

// --- each step

void sharedCar::onPhysicsStep() {
    if (!body_) return;
    keepTime();
    takeOutLead();
    remember();
    const bool floats = wheels_ && !platform::isMine(object()) && told_.place.y < inWater;
    if (wheels_) body_->gravity = !floats;
    if (platform::isMine(object())) {
        missing_ = {};
        told_ = past_.back();
        isTold_ = false;
        return;
    }
    if (!isTold_) return;
    if (!wheels_ || distanceToPlayer() > beyondWorld) return body_->setKinematic(true);
    if (body_->isKinematic()) {
        body_->setKinematic(false);
        put(told_);
    }
    for (size_t i = 0; i < controls; ++i) {
        const auto& [field, step, steps] = driving[i];
        wheels_->*field = static_cast<float>(hands_[i]) * step;
    }
    wheels_->reckon();
    if (floats) body_->setVelocity(body_->velocity() * (1 - waterDrag * step));
    workOff();
}

/// Before anything looks at how fast it is.
void sharedCar::takeOutLead() {
    if (lead_.speed == vec3(0) && lead_.spin == vec3(0)) return;
    if (!body_->isKinematic()) {
        body_->setVelocity(body_->velocity() - lead_.speed);
        body_->setAngularVelocity(body_->angularVelocity() - lead_.spin);
    }
    lead_ = {};
}

void sharedCar::workOff() {
    constexpr float tiny = 0.02f;  // units, radians, and each by the second: a parked car may sleep
    const auto isTiny = [](const vec3& v) { return glm::length(v) < tiny; };
    if (isTiny(missing_.place) && isTiny(missing_.turn) && isTiny(missing_.speed) && isTiny(missing_.spin)) return;
    const float way = distanceToPlayer() < nearPlayer ? wayNearPlayer : wayPerStep;
    const Motion part{missing_.place * way, missing_.turn * way, missing_.speed * speedPerStep,
                      missing_.spin * speedPerStep};
    lead_.speed = part.place / step;
    lead_.spin = part.turn / step;
    body_->setVelocity(body_->velocity() + part.speed + lead_.speed);
    body_->setAngularVelocity(body_->angularVelocity() + part.spin + lead_.spin);
    missing_.place -= part.place;
    missing_.turn -= part.turn;
    missing_.speed -= part.speed;
    missing_.spin -= part.spin;
    for (Moment& moment : past_) {  // or the next news would correct the same again
        moment.place += part.place;
        moment.rotation = turned(moment.rotation, part.turn);
        moment.speed += part.speed;
        moment.spin += part.spin;
    }
}

/// Where nothing could carry it, and in the air, it goes as it was told.
void sharedCar::onFrame() {
    if (isTold_ && body_->isKinematic() && !platform::isMine(object())) carry();
}

/// On with its speed, and part of the way to where it should be, so that no news makes it jump.
void sharedCar::carry() {
    constexpr float nearing = 10;  // 1/s
    const float time = engine().clock.frameTime(), part = std::min(nearing * time, 1.0f);
    const double drawn = engine().network.rooms.now() - step;  // bodies are drawn a step late
    const float age = std::clamp(static_cast<float>(drawn - told_.time), 0.0f, guessesFor);
    const float going = age < guessesFor ? time : 0;
    const vec3 there = told_.place + told_.speed * age, onward = object().position() + told_.speed * going;
    const quat rotation = turned(told_.rotation, told_.spin * age);
    const bool isNear = glm::distance(onward, there) < lost;
    object().setPose(isNear ? glm::mix(onward, there, part) : there,
                     isNear ? glm::slerp(turned(object().rotation(), told_.spin * going), rotation, part) : rotation);
}

void sharedCar::put(const Moment& there) {
    const auto age = std::clamp(static_cast<float>(stepTime() - there.time), 0.0f, guessesFor);
    object().setPose(there.place + there.speed * age, turned(there.rotation, there.spin * age));
    body_->setVelocity(there.speed);
    body_->setAngularVelocity(there.spin);
    past_.clear();
    remember();
    missing_ = lead_ = {};
}

vec3 sharedCar::driversDoor() const {
    constexpr float aside = 1.15f;  // units
    return told_.place - told_.rotation * vec3(aside, 0, 0);
}

float sharedCar::distanceToPlayer() const {
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    return player ? glm::distance(player->position(), object().position()) : 0;
}

// --- news

void sharedCar::write(platform::MessageWriter& writer) {
    if (!body_ || past_.empty()) return;
    const Moment& last = past_.back();
    const bool rests = body_->isKinematic() || glm::length(last.speed) + glm::length(last.spin) < 0.05f;
    if (rests && last.time < restTold_ + restInterval) return;
    restTold_ = rests ? last.time : -1;
    writer(static_cast<int>(std::fmod(last.time * 1000, 0x10000)), packedPlace(last.place),
           packedRotation(last.rotation), packedSpeed(last.speed), packedSpin(last.spin));
    if (!wheels_) return;
    for (const auto& [field, step, steps] : driving)
        writer(static_cast<int>(std::lround(wheels_.get()->*field / step)));
}

void sharedCar::read(platform::MessageReader& reader) {
    int milliseconds = 0;
    packedPlace place;
    packedRotation rotation;
    packedSpeed speed;
    packedSpin spin;
    std::array<int, controls> hands{};
    reader.within({0, 0xFFFF}, milliseconds);
    reader(place, rotation, speed, spin);
    for (size_t i = 0; wheels_ && i < controls; ++i) reader.within(driving[i].steps, hands[i]);
    if (!body_ || !reader.isWhole()) return;

    const double now = engine().network.rooms.now();
    const auto behind = static_cast<int16_t>(static_cast<int>(std::fmod(now * 1000, 0x10000)) - milliseconds);
    if (!ages.holds(behind / 1000.0)) return;
    const Moment told{now - behind / 1000.0, place.value(), rotation.value(), atMost(speed.value(), fastest()),
                      atMost(spin.value(), fastestSpin)};
    if (isTold_ && told.time <= told_.time) return;  // a later one has overtaken it
    if (isPlaced() && !isPossible(told)) return;
    hands_ = hands;
    told_ = told;
    if (!std::exchange(isTold_, true) || past_.empty()) return put(told);
    if (!body_->isKinematic()) compare(told);
}

float sharedCar::fastest() const {
    return wheels_ ? fastestCar : fastestFlier;
}

/// Whether a vehicle can have done that since the last news.
bool sharedCar::isPossible(const Moment& told) {
    constexpr float swerve = 10;  // units/s²: how much it can do unseen
    constexpr float grip = 50;    // units/s²: how hard the most agile ones turn, for as long as they like
    const double now = engine().network.rooms.now();
    const auto time = static_cast<float>(std::max(told.time - told_.time, 0.0));
    const vec3 expected = told_.place + (told_.speed + told.speed) * (time / 2);
    const float unseen = 2 + std::min(swerve * time, fastest()) * time;
    const float change = std::clamp(glm::distance(told_.speed, told.speed) - grip * time, 0.0f, mostChange);
    if (changes_.left(now) < change || !leaps_.allow(scene(), expected, told.place, unseen)) return false;
    changes_.spend(change, now);
    return true;
}

void sharedCar::compare(const Moment& told) {
    const Moment then = at(told.time);
    const auto age = std::clamp(static_cast<float>(past_.back().time - told.time), 0.0f, memory);
    missing_.speed = told.speed - then.speed;
    missing_.spin = told.spin - then.spin;
    missing_.place = told.place - then.place + 0.7f * age * missing_.speed;
    missing_.turn = turnBetween(then.rotation, told.rotation) + 0.5f * age * missing_.spin;
    if (glm::length(missing_.place) > lost) put(told);
}

}  // namespace game
