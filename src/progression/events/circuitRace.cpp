/*
 * Holds the race from the count down to the finish. begin() lays the racing line, makes a driver
 * for each race car and holds them still; play() then updates where everyone is, lets the others
 * drive, and judges the player's place, lap and distance from the track. The drivers point at
 * line_, so it must be laid before them and stay unchanged until end() clears the field.
 */
#include "progression/events/circuitRace.h"

#include <algorithm>

#include "core/quests.h"
#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "services/placeName.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "vehicles/eventVehicleInput.h"
#include "vehicles/healthManager.h"

namespace game {

namespace {

constexpr int laps = 3;
constexpr float finishLine = 12;  // units of the last way: just past the line
constexpr int placeScores[] = {500, 300, 150, 100, 50, 0};

bool isReady(const Ref<SceneObject>& car) {
    return car && car->isActive();
}

}  // namespace

circuitRace::circuitRace()
    : activityEvent({.activity = Activity::race,
                     .title = "quick\nrace",
                     .quest = mainQuests::numberOne,
                     .won = "race done",
                     .showsTime = false,
                     .clockStarts = 3}) {}

/// At least a minute from its beginning, and long enough for the slowest of the others to come home.
int circuitRace::duration() const {
    constexpr float shortest = 60, slack = 1.6f;  // s, and a factor of a good driver's time
    // A lap time of 20 s gives 1.6 * 3 * 20 = 96 s, less the 3 s before the clock starts: 93. One
    // of 10 s gives only 48, so the minute counts and 57 remain.
    const float needed = slack * laps * racingLine(events().targetPoints).lapTime();
    return static_cast<int>(std::max(shortest, needed) - rules.clockStarts);
}

bool circuitRace::canBegin() const {
    return events().targetPoints.size() > 8 && std::ranges::all_of(events().raceCars, isReady);
}

void circuitRace::begin() {
    line_ = racingLine(events().targetPoints);
    // raceCars is walked from its end: the last gets 0.66 and each one before it 0.02 more, so the
    // first of six gets 0.76.
    float skill = 0.66f;  // the rear of the grid is slower
    for (auto car = events().raceCars.rbegin(); car != events().raceCars.rend(); ++car, skill += 0.02f)
        field_.emplace_back(**car, line_, skill);
    lastPosition_ = positionFrameCounter_ = 0;
    strayed_ = 0;
    hold(true);
    countDown_ = run(raceCountDown());
}

void circuitRace::hold(bool on) {
    for (const raceDriver& driver : field_) {
        driver.car->get<platform::RigidBody>()->setKinematic(on);
        auto& seat = *driver.car->get<eventVehicleInput>();
        seat.canActivateEvent = false;
        seat.isRacer = driver.car.get() != vehicle.get();
    }
}

Routine circuitRace::raceCountDown() {
    playSound(scene(), "raceCount");
    co_await seconds(1);
    hold(false);
    countDown_ = 0;
}

void circuitRace::play() {
    raceDriver* player = this->player();
    if (!player || find<Run>("gameManager")->controlled() != vehicle) return events().failMission();
    // All are located before anyone drives, so that they avoid each other by the ways of the same
    // frame.
    for (raceDriver& driver : field_) driver.follow();
    if (countDown_) return;
    for (raceDriver& driver : field_)
        if (&driver != player) driver.drive(field_);

    const int now = place(*player);
    // It takes two frames in a row that differ from the shown place, so that a single frame side
    // by side doesn't make the panel flicker.
    positionFrameCounter_ = now == lastPosition_ ? 0 : positionFrameCounter_ + 1;
    if (positionFrameCounter_ > 1) showPlace(now);
    // On a line of 400 units, way 411 is still lap 1 and 412 is lap 2.
    const int lap = std::clamp(static_cast<int>((player->way() - finishLine) / line_.length()) + 1, 1, laps);
    events().showProgress(translatedNow(engine(), "lap") + " " + std::to_string(lap) + "*" + std::to_string(laps));
    constexpr float lost = 150;  // units
    // Far off the track, way() stands still, so this is measured from about where he left it.
    if (player->distanceToTrack() > lost) return events().failMission();
    if (hasStrayed(*player)) return events().failMission("race failed");
    if (player->way() < laps * line_.length() + finishLine) return;
    now == 1 ? events().succeedMission() : events().finish(rules.won);
}

raceDriver* circuitRace::player() {
    const auto found = std::ranges::find_if(field_, [&](const raceDriver& one) { return one.car == vehicle; });
    return found == field_.end() ? nullptr : &*found;
}

int circuitRace::place(const raceDriver& player) const {
    return 1 + static_cast<int>(
                   std::ranges::count_if(field_, [&](const raceDriver& one) { return one.way() > player.way(); }));
}

void circuitRace::showPlace(int place) {
    lastPosition_ = place;
    events().showTime(placeName(engine(), place));
    // There are six scores, so the field must not have more than six cars.
    events().score = placeScores[place - 1];
    events().showScore(std::to_string(events().score));
}

/// One may come back, but not after any time.
bool circuitRace::hasStrayed(const raceDriver& player) {
    constexpr float far = 40, patience = 10;  // units, s
    strayed_ = player.distanceToTrack() > far ? strayed_ + engine().clock.frameTime() : 0;
    return strayed_ > patience;
}

void circuitRace::end() {
    // A count down that still runs would otherwise release a later field too early.
    endRoutine(countDown_);
    countDown_ = 0;
    for (raceDriver& driver : field_) {
        driver.stop();
        if (!driver.car) continue;
        driver.car->get<platform::RigidBody>()->setKinematic(false);
        driver.car->get<healthManager>()->isInvinsible = false;
    }
    field_.clear();
}

}  // namespace game
