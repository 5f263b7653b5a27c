/*
 * Tracks a car's way along the circuit and turns it into steering, throttle and brake. follow()
 * must run for the whole field before drive(), because the aim, the wanted speed and the gaps to
 * others all come from way_. drive() picks a point ahead, shifts it sideways round other cars,
 * steers there and holds the line's speed times skill_; backsOut() can then override the pedals.
 */
#include "progression/events/raceDriver.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "vehicles/eventVehicleInput.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float carWidth = 2, carLength = 4.5f;  // units, with some room
constexpr float errsFor = 14;                    // units before a corner that he notices too late

}  // namespace

raceDriver::raceDriver(SceneObject& car, const racingLine& line, float skill)
    : car(car), line_(&line), seat_(car.get<eventVehicleInput>()), physics_(car.get<vehiclePhysics>()), skill_(skill) {
    follow();
    // He first aims where he stands, so that he doesn't swerve at the start. This needs the way_
    // that follow() has just found.
    aside_ = aside();
    errsAt_ = car.engine().random.range(0.5f, 1.5f) * line.length();
}

void raceDriver::follow() {
    way_ = line_->follow(way_, car->position());
}

float raceDriver::distanceToTrack() const {
    return glm::distance(line_->at(way_).middle, car->position());
}

/// Units to the right of the middle where he is.
float raceDriver::aside() const {
    const auto here = line_->at(way_);
    return glm::dot(car->position() - here.middle, here.right);
}

void raceDriver::drive(const std::vector<raceDriver>& field) {
    if (!physics_ || !seat_) return;
    // At 20 units/s he aims 3 + 6.4 = 9.4 units ahead.
    const float speed = physics_->speed(), ahead = way_ + 3 + 0.32f * speed;
    const float time = car->engine().clock.frameTime();
    aside_ = platform::moveTowards(aside_, avoidOthers(field, line_->at(ahead).aside), 4 * time);
    const float off =
        platform::angleBetween(car->angles().y, platform::yawOf(line_->placeAt(ahead, aside_) - car->position()));
    physics_->handbrakeInput = 0;
    // Full lock from 16 degrees off, half of it at 8.
    physics_->steerInput = std::clamp(off / 16, -1.0f, 1.0f);
    const float tooFast = speed - wantedSpeed();
    physics_->throttleInput = tooFast < 0 ? 1 : 0;
    physics_->brakeInput = std::clamp(tooFast / 3, 0.0f, 1.0f);
    if (!backsOut(speed)) return;
    physics_->throttleInput = -1;
    physics_->brakeInput = 0;
    // Going backward, the wheels turn the nose the other way, so mirrored steering still brings it
    // toward the aim.
    physics_->steerInput = -physics_->steerInput;
}

/// Whoever is close ahead is passed on the side that has more room.
float raceDriver::avoidOthers(const std::vector<raceDriver>& field, float aside) const {
    constexpr float sight = 12;  // units
    for (const raceDriver& other : field) {
        const float gap = other.way_ - way_;
        if (&other == this || gap < -carLength / 2 || gap > sight) continue;
        const float his = other.aside();
        if (std::abs(his - aside) > carWidth) continue;
        const bool isBeside = gap < carLength;
        // Beside another he keeps to the side where he is. From farther back, one at -1 is passed
        // at +1.
        const bool goesRight = isBeside ? this->aside() > his : his < 0;
        aside = his + (goesRight ? carWidth : -carWidth);
    }
    return std::clamp(aside, -racingLine::halfWidth, racingLine::halfWidth);
}

float raceDriver::wantedSpeed() {
    constexpr float reaction = 0.15f;  // s that he looks ahead
    if (way_ > errsAt_ + errsFor) errsAt_ = way_ + car->engine().random.range(0.4f, 1.3f) * line_->length();
    const bool errs = way_ > errsAt_;
    const float speed = line_->at(way_ + physics_->speed() * reaction).speed * skill_;
    // With a skill of 0.7 this makes 0.945 of the line's speed, for 14 units.
    return errs ? speed * 1.35f : speed;
}

/// Caught on something, he goes back a little.
bool raceDriver::backsOut(float speed) {
    const double now = car->engine().clock.now();
    constexpr double patience = 1.2, back = 1;  // s
    if (movedAt_ == 0 || std::abs(speed) > 1) movedAt_ = now;
    // movedAt_ lies at the end of the backing, so that his patience starts afresh: stuck at 10 s,
    // he backs until 11 and, if nothing moves, tries again after 12.2.
    if (now - movedAt_ > patience) backUntil_ = now + back, movedAt_ = now + back;
    return now < backUntil_;
}

void raceDriver::stop() {
    if (seat_) seat_->isRacer = false;
}

}  // namespace game
