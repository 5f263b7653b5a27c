#pragma once

#include "vehicles/vehicleController.h"

namespace platform {
class RigidBody;
}

namespace game {

class rotors;

/// Whoever flies something. It is carried, pulled, tilted and turned by forces on its body; those who derive from this
/// decide how high, how hard and where to.
class pilot : public vehicleController {
public:
    float motorForce = 5000;     ///< scene value
    float targetHeight = 10;     ///< units, height that it steers to
    float targetHeightSet = 10;  ///< scene value: units, its cruising height

    void wreck() override;  ///< the rotors run down, and it falls

    void onCreate() override;

protected:
    void park();  ///< nothing moves it until somebody takes off
    void takeOff();
    bool isInWater() const;  ///< nothing carries it any more

    // --- for one physics step each
    /// True when the speed that it has does not bring it up to its height, or makes it sink too far.
    bool isTooLow() const;
    void lift(float force);    ///< upwards, in excess of its weight
    void carry();              ///< its weight, as long as it is no higher than it should be
    void push(float force);    ///< along its nose
    void tilt(float pitch);    ///< nose down by so many degrees, and leaning into its turn
    void turn(float torque);   ///< to the right
    float speedAhead() const;  ///< units/s along its nose

    float height() const { return object().position().y; }

    Ref<platform::RigidBody> body;
    Ref<game::rotors> rotors;
    float heliAngleForward = 0;  // degrees: its pitch
};

}  // namespace game
