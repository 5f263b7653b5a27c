#pragma once

#include <array>

#include "platform/math.h"
#include "platform/physics/rigidBody.h"

namespace game {

using platform::Component;
using platform::Ref;
using platform::SceneObject;
using platform::vec3;

/// A car on four wheels: engine, tyres, springs and steering, for a RigidBody on the same object. Controllers write the
/// inputs each frame and may change any setting during a run; both act from the next physics step on.
class vehiclePhysics : public Component {
public:
    // --- inputs; what lies outside the range is clamped in the step
    float throttleInput = 0;   ///< -1 reverse .. 1 forward
    float brakeInput = 0;      ///< 0..1
    float handbrakeInput = 0;  ///< 0..1
    float steerInput = 0;      ///< -1 left .. 1 right

    // --- drive
    float maxSpeedForward = 20;    ///< units/s
    float maxSpeedReverse = 10;    ///< units/s
    float maxDriveForce = 12500;   ///< force of the engine at full throttle, from standstill
    float maxBrakeForce = 20000;   ///< force of all brakes together
    float maxDriveSlip = 5;        ///< units/s that driven wheels may spin faster than the ground
    bool tractionControl = false;  ///< keeps the driven wheels from spinning

    // --- grip
    float tireFriction = 1.2f;          ///< sideways grip; 1 is a family car, 3 sticks, 0 slides
    float handlingBias = 0.7f;          ///< how eagerly the car turns in: 0.5 a bus .. 1 a sports car
    float maxSteerAngle = 35;           ///< degrees of the front wheels
    bool steeringLimit = true;          ///< holds the angle to what the tyres can use at speed
    bool steeringAssist = true;         ///< steers against a slide
    float steeringAssistRatio = 0.5f;   ///< 0..1: how much of it

    // --- centre of mass
    enum class CentreOfMass { parametric, marker };
    CentreOfMass centreOfMassMode = CentreOfMass::parametric;
    Ref<SceneObject> centreOfMassMarker;
    float centreOfMassHeight = 0.1f;  ///< parametric: above the wheels' axles, in units

    // --- the online match: another player's car is moved by its own client
    bool isOnline = false;
    int skipCounter = 0;  ///< other than 0: steps are left out while nobody sees the vehicle
    int skipLimit = 3;

    /// How the engine sounds as it climbs through its gears; a vehicleSound on the same object plays it, and the tyres.
    struct EngineSound {
        int clip = 0;  ///< which engine: place in the list of engine sounds
        int gears = 5;
        float maxPitch = 1.6f;
        float maxRpm = 7000;
        float gearUpRpm = 6000;
        float gearDownRpm = 3000;
        float gearUpRate = 1;        ///< how fast the rpm falls after a change up
        float gearDownRate = 1;
        float wheelToEngineRatio = 16;
        float maxVolume = 0.3f;
        float idleVolume = 0.08f;
    } engineSound;

    struct TireSound {
        float maxSkidVolume = 0.3f;
        float maxOffRoadVolume = 0.2f;
    } tireSound;
    void stopTireSounds();  ///< silences both, when the player leaves
    bool tireEffects = true;  ///< smoke and marks

    // --- wheels, in the order front left, front right, rear left, rear right
    enum { frontLeft, frontRight, rearLeft, rearRight };
    struct Wheel {
        Ref<SceneObject> object;  ///< moved, turned and steered; set where the wheel hangs at rest
        float radius = 0.3f;      ///< units

        // read
        bool isGrounded = false;
        vec3 contact{0};                            ///< where it touches
        Ref<platform::Collider> ground;             ///< what it stands on
        float slip = 0;                             ///< units/s that the tyre slides over the ground
    };
    std::array<Wheel, 4> wheels;

    /// Units/s along the car's nose relative to what it stands on; negative in reverse.
    float speed() const { return speed_; }
    float engineRpm() const { return engineRpm_; }
    int gear() const { return gear_; }  ///< 0 reverse, 1.. forward

    void onEnable() override;
    void onPhysicsStep() override;

private:
    float speed_ = 0;
    float engineRpm_ = 0;
    int gear_ = 1;
};

}  // namespace game
