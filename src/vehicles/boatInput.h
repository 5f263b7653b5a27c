#pragma once

#include "vehicles/vehicleController.h"

namespace platform {
class RigidBody;
}

namespace game {

class Grid;
class boatHull;

/// Drives a boat, whose forward axis points to its stern. It sails ahead by itself: one finger steers towards its half
/// of the screen, two go astern. Among harbours and beaches it goes slowly and turns on the spot.
class boatInput : public vehicleController {
public:
    bool isPirate = false;       ///< the pirate steers it: faster
    float direction = 1;         ///< part of the thrust: 1 ahead, below 0 astern
    float speedFactor = 1000;    ///< thrust of a point for each unit/s
    float steerAmount = 0;       ///< by keys: below 0 left, above 0 right
    bool isBraking = false;      ///< by keys
    vec3 regionSteerAngle = {};  ///< scene value: degrees of the rudder in open water, unused, and near the shore

    void enter() override;
    void leave() override;
    void usePedals(bool gas, bool brake) override;
    void steerAlternative(float inputAmount, bool isBraking) override;

    void onStart() override;
    void onPhysicsStep() override;

private:
    bool isFarFromPlayer() const;
    void sail();
    float readTouches();
    float readKeys();
    void steer(float side, bool isNearShore);
    float determineSpeed(bool isNearShore) const;

    Ref<boatHull> hull_;
    Ref<platform::RigidBody> body_;
    Ref<Grid> grid_;
    float side_ = 0;  // where it steers: -1 left, 1 right
};

}  // namespace game
