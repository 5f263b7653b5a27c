#pragma once

#include "vehicles/air/aircraftHandler.h"

namespace game {

class vehiclePhysics;

/// The player flies a plane. It rolls on its wheels until it is fast enough to be carried; turning costs it speed.
class planeHandler : public aircraftHandler {
public:
    void enter() override;
    void usePedals(bool gas, bool brake) override;
    void steerAlternative(float inputAmount, bool isBraking) override;

    void onCreate() override;
    void onFrame() override;
    void onPhysicsStep() override;

private:
    void steerByTouch();
    void steer(float way);
    void slowDown(float fingers = 1);
    bool isPulled() const;
    float thrust();

    Ref<vehiclePhysics> wheels_;
    float steerSpeed_ = 0;        // this frame: -1 left, 1 right
    float motorForceTarget_ = 0;  // how hard the engine works now
};

}  // namespace game
