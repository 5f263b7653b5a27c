#pragma once

#include "vehicles/laneDriver.h"

namespace platform {
class MeshRenderer;
}

namespace game {

/// A traffic car: follows the roads, stands parked, or is driven by the player who took it.
class driveTrafficCar : public laneDriver {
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
    bool isTraffic() const override { return driveAsTraf; }
    void hasHitPlayer() override { hitMainChar |= driveAsTraf; }
    void winRobbery();  ///< the robbery is over, if one runs

    void onEnable() override;
    void onFrame() override;
    void onContact(const Contact& contact) override;

protected:
    void steerByTouch() override;
    bool givesWayTo(SceneObject& vehicle) override;

private:
    void beginTraffic();
    void getawayFrame();
    const SceneObject* player() const;
    bool releaseWhenFar();  ///< true when it is gone
    void trafficFrame();
    void driveAsTrafficCar();
    bool isSeen() const;
    bool standsInAnother() const;
    void release();
    void standStill();

    void switchPark() { isParked = false; }
    void disableCollideChecker() { canCheckCollide_ = false; }

    Ref<platform::MeshRenderer> visibleBody_;
    bool canCheckCollide_ = false;  // just placed: goes away when it stands in another car
    double nextCall_ = 0;           // s of game time, when it may use its horn again
    double enabledTime_ = 0;        // s of game time
    vec3 lastVelocity_{0};          // kept while it is frozen
};

}  // namespace game
