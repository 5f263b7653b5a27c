#pragma once

#include <vector>

#include "progression/events/activityEvent.h"
#include "progression/events/raceDriver.h"

namespace game {

/// Three laps against five others who know the circuit.
class circuitRace : public activityEvent {
public:
    circuitRace();

    int duration() const override;
    bool canBegin() const override;
    void begin() override;
    void play() override;
    void end() override;

private:
    Routine raceCountDown();
    void hold(bool on);
    raceDriver* player();
    int place(const raceDriver& player) const;
    void showPlace(int place);
    bool hasStrayed(const raceDriver& player);

    racingLine line_;
    std::vector<raceDriver> field_;  // in the order of the grid
    platform::RoutineId countDown_ = 0;
    int lastPosition_ = 0;          // the place that shows
    int positionFrameCounter_ = 0;  // frames in a row that another one was right
    float strayed_ = 0;             // s far from the track
};

}  // namespace game
