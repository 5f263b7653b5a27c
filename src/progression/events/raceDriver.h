#pragma once

#include <vector>

#include "core/game.h"
#include "progression/events/racingLine.h"

namespace game {

class eventVehicleInput;
class vehiclePhysics;

/// One of those who race: where he is on the circuit and, but for the player, how he drives. He keeps to the racing
/// line, goes round whoever is slower, and now and then brakes too late.
class raceDriver {
public:
    raceDriver(SceneObject& car, const racingLine& line, float skill);

    const Ref<SceneObject> car;
    float way() const { return way_; }  ///< units since the start
    float distanceToTrack() const;      ///< units

    void follow();  ///< looks where he is; once a frame
    void drive(const std::vector<raceDriver>& field);
    void stop();

private:
    float aside() const;
    float avoidOthers(const std::vector<raceDriver>& field, float aside) const;
    float wantedSpeed();
    bool backsOut(float speed);

    const racingLine* line_;
    Ref<eventVehicleInput> seat_;
    Ref<vehiclePhysics> physics_;
    float skill_;  // part of the best possible speed
    float way_ = 0;
    float aside_ = 0;       // units to the right of the middle that he aims at
    float errsAt_ = 0;      // way at which he next misjudges a corner
    double movedAt_ = 0;    // s of game time
    double backUntil_ = 0;  // s of game time
};

}  // namespace game
