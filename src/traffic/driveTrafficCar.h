#pragma once

#include "vehicles/carController.h"
#include "world/roadHeading.h"

namespace platform {
class MeshRenderer;
struct RayHit;
}  // namespace platform

namespace game {

class Grid;

/// A traffic car: follows the roads, stands parked, or is driven by the player who took it.
class driveTrafficCar : public carController, public laneFollower {
public:
    Ref<SceneObject> jumpTruckCollider;  ///< ramp of a jump truck, hidden while the player drives it
    bool driveAsTraf = false;            ///< follows the lanes by itself
    bool hitMainChar = false;            ///< it has hit the player on foot, and stands still
    bool steppingIn = false;             ///< the player is getting in, so it waits
    bool isVluchtAuto = false;           ///< scene value: the bank robbers' getaway car
    bool isTaxi = false;                 ///< scene value: takes passengers, as buses do too
    bool isJumpTruck = false;            ///< scene value: carries a ramp
    bool isGolfKart = false;             ///< scene value: never drives by itself
    bool isPooled = true;                ///< waits for its next turn when released; else it is gone for good

    void enter() override;
    void steerAlternative(float inputAmount, bool isBraking) override;
    void leave() override;
    void wreck() override;
    void hitByPlayer() override;
    bool isTraffic() const override { return driveAsTraf; }
    void hasHitPlayer() override { hitMainChar |= driveAsTraf; }
    void winRobbery();  ///< the robbery is over, if one runs

    void onEnable() override;
    void onFrame() override;
    void onContact(const Contact& contact) override;

protected:
    void steerByTouch() override;

private:
    enum Lane { rightLane = -1, leftLane = 1 };

    void beginTraffic();
    void getawayFrame();
    const SceneObject* player() const;
    bool releaseWhenFar();  ///< true when it is gone
    void trafficFrame();
    void driveAsTrafficCar();
    void sensor();
    void senseAhead(const vec3& front);
    bool hasGreen() const;
    platform::RayHit lightAhead(float length) const;
    void clearJam();
    bool sidesAreClear(const vec3& front) const;
    platform::RayHit look(const vec3& from, const vec3& direction, float length) const;
    bool isSeen() const;
    void release();
    void standStill();

    Routine switchLane();
    Routine horn();
    void enableSwitchLane() { canSwitchLane_ = true; }
    void switchPark() { isParked = false; }
    void disableCollideChecker() { canCheckCollide_ = false; }

    Ref<Grid> gridManager_;
    Ref<platform::MeshRenderer> visibleBody_;
    int laneDirection_ = rightLane;
    bool canSwitchLane_ = false;
    bool brake_ = false;            // what the sensors say; acts on the next frame
    double nextLook_ = 0;           // s of game time, when it looks ahead again
    bool canCheckCollide_ = false;  // just placed: goes away when it stands in another car
    bool canHorn_ = true;
    float newSteer_ = 0;
    double enabledTime_ = 0;  // s of game time
    double movedTime_ = 0;    // s of game time, when it last moved or had no wish to
    double backUntil_ = 0;    // s of game time, while it backs out
    vec3 lastVelocity_{0};    // kept while it is frozen
};

}  // namespace game
