#pragma once

#include <cmath>

#include "vehicles/carController.h"
#include "world/roadHeading.h"

namespace platform {
struct RayHit;
}

namespace game {

class Grid;

/// How a car goes about it when it drives by itself.
struct LaneManner {
    float offset = 2;                ///< units beside the middle of a cell
    float cruisingSpeed = INFINITY;  ///< units/s, from where on it only rolls
    bool isReckless = false;         ///< stops for neither cars nor lights
    bool isCareful = false;          ///< nobody replaces it: it stops for water, and finds back when it got lost
};

/// A car that can drive by itself: in one of a road's two lanes, from cell to cell. It brakes for what is close ahead
/// and for red lights, overtakes, and backs out of jams.
class laneDriver : public carController, public laneFollower {
public:
    void hitByPlayer() override;

protected:
    enum Lane { rightLane = -1, leftLane = 1 };

    void keepTo(Lane lane, float time);  ///< s for which it won't change
    /// One frame of it. Who `waits` for somebody stands.
    void followLane(const LaneManner& manner, bool waits = false);
    /// Asked about what is ahead, however far.
    virtual bool givesWayTo(SceneObject&) { return false; }

private:
    void chooseTarget(const LaneManner& manner);
    void lookAround(const LaneManner& manner);
    void lookAhead(const LaneManner& manner);
    bool seesWater() const;
    bool hasGreen() const;
    void changeLane();
    void getFree(const LaneManner& manner, bool waits);
    void returnToRoad();

    vec3 eye(float ahead) const;  ///< that far before the car's middle
    platform::RayHit look(const vec3& from, const vec3& direction, float length) const;
    platform::RayHit lightAhead(float length) const;
    bool sidesAreClear() const;

    Ref<Grid> map_;
    Lane lane_ = rightLane;
    double laneKeptUntil_ = 0;  // s of game time
    double nextLook_ = 0;       // s of game time, when it looks ahead again
    bool mustBrake_ = false;    // what it saw there; acts on the next frame
    float steer_ = 0;           // -1 left .. 1 right
};

}  // namespace game
