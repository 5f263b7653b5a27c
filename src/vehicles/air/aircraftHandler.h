#pragma once

#include "vehicles/air/pilot.h"

namespace game {

/// The player flies something. It climbs to its cruising height by itself and sinks while he brakes; left alone, it
/// comes down as its rotors run down.
class aircraftHandler : public pilot {
public:
    bool inAir = false;      ///< 2 units up or more
    bool goingDown = false;  ///< touches down and ignores input

    void enter() override;
    void leave() override;
    void wreck() override;

    void onEnable() override;

protected:
    static constexpr float landed = 2;  ///< units: nobody flies below that

    void climb();
    void descend(float fingers);  ///< the more of them brake, the faster
    void comeDown();              ///< a frame without a pilot

    bool hasLift = false;  // the rotors carry it, or the propellers pull
    bool brake = false;    // this frame

private:
    float leftAt_ = 0;  // units: its target height when the player got out
};

}  // namespace game
