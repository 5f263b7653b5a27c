#pragma once

#include <array>

#include "platform/math.h"
#include "platform/physics/rigidBody.h"

namespace platform {
struct PhysicMaterial;
}

namespace game {

using platform::Component;
using platform::quat;
using platform::Ref;
using platform::SceneObject;
using platform::vec3;

struct TireGround;

/// A car on four wheels: engine, tyres, springs and steering, for a RigidBody on the same object. Controllers write the
/// inputs each frame and may change any setting during a run; both act from the next physics step on.
///
/// It is built for fun rather than after a real car: steering asks for a turn, and the tyres' grip decides how much of
/// it the car can follow. What is left over is the drift.
class vehiclePhysics : public Component {
public:
    // --- inputs; what lies outside the range is clamped in the step
    float throttleInput = 0;   ///< -1 reverse .. 1 forward
    float brakeInput = 0;      ///< 0..1; up to 0.1 is the drag of a car that rolls out
    float handbrakeInput = 0;  ///< 0..1; loosens the rear wheels
    float steerInput = 0;      ///< -1 left .. 1 right

    // --- drive
    float maxSpeedForward = 20;    ///< units/s
    float maxSpeedReverse = 10;    ///< units/s
    float maxDriveForce = 12500;   ///< force of the engine at full throttle, from standstill
    float maxBrakeForce = 20000;   ///< force of all brakes together
    float maxDriveSlip = 5;        ///< units/s that driven wheels may spin faster than the ground
    bool tractionControl = false;  ///< keeps the driven wheels from spinning

    // --- grip
    float tireFriction = 1.2f;         ///< 1 is a family car, 3 sticks, 0 slides
    float offRoad = 0;                 ///< 0..1: how little soft ground slows it and takes its grip
    float handlingBias = 0.7f;         ///< how eagerly the car turns in: 0.5 a bus .. 1 a sports car
    float maxSteerAngle = 35;          ///< degrees of the front wheels
    bool steeringLimit = true;         ///< asks for no sharper turn than the tyres can hold
    bool steeringAssist = true;        ///< steers against a slide
    float steeringAssistRatio = 0.5f;  ///< 0..1: how much of it

    // --- springs
    float softness = 1;  ///< 0.5 a race car that stays flat, 2 a barge that leans and nods

    // --- centre of mass
    enum class CentreOfMass { parametric, marker };
    CentreOfMass centreOfMassMode = CentreOfMass::parametric;
    Ref<SceneObject> centreOfMassMarker;
    float centreOfMassHeight = 0.1f;  ///< parametric: above the wheels' axles, in units

    /// How the engine sounds as it climbs through its gears; a vehicleSound on the same object plays it, and the tyres.
    struct EngineSound {
        int clip = 0;  ///< which engine: place in the list of engine sounds
        int gears = 5;
        float maxPitch = 1.6f;
        float maxRpm = 7000;
        float gearUpRpm = 6000;
        float gearDownRpm = 3000;
        float gearUpRate = 1;  ///< how fast the rpm falls after a change up
        float gearDownRate = 1;
        float wheelToEngineRatio = 16;
        float maxVolume = 0.3f;
        float idleVolume = 0.08f;
    } engineSound;

    struct TireSound {
        float maxSkidVolume = 0.9f;
        float maxOffRoadVolume = 0.2f;
    } tireSound;
    void stopTireSounds();    ///< silences both, when the player leaves
    bool tireEffects = true;  ///< smoke and marks, shown by a tireTracks on the same object

    // --- wheels
    enum { frontLeft, frontRight, rearLeft, rearRight };
    struct Wheel {
        Ref<SceneObject> object;  ///< turned, steered and sprung; where it hangs when it is set here is where it rests
        float radius = 0.34f;     ///< units

        // read
        bool isGrounded = false;
        vec3 contact{0};                      ///< where it touches, or would
        Ref<platform::Collider> ground;       ///< what it stands on
        const TireGround* surface = nullptr;  ///< none where it is nothing special
        float slip = 0;                       ///< units/s that the tyre slides over the ground
    };
    std::array<Wheel, 4> wheels;

    /// Units/s along the car's nose relative to what it stands on; negative in reverse.
    float speed() const { return speed_; }

    void reckon();  ///< one physics step; called by itself, but for cars that other players drive

    /// A ramp has thrown it upwards: however high, it comes down after so long (s), sooner than it would fall.
    void leap(float time);
    void flip();  ///< in this leap it turns over once, and comes down on its wheels

    void onEnable() override;
    void onPhysicsStep() override;
    void onFrame() override;

private:
    struct Spring {
        Ref<SceneObject> object;    // whose rest was measured
        vec3 rest{0};               // the wheel's middle in the car's frame
        vec3 place{0}, up{0};       // of the wheel's object under its parent: at rest, and a unit upwards
        quat turn{1, 0, 0, 0};      // of the wheel's object
        float lift = 0, shown = 0;  // units above the rest
        float spin = 0;             // degrees
        const platform::PhysicMaterial* seen = nullptr;
    };
    /// What the car stands on, all wheels taken together.
    struct Footing {
        float share = 0;  // 0..1: of the wheels
        vec3 normal{0}, velocity{0};
        float grip = 0, drag = 0;
    };

    /// How the car moves over what it stands on.
    struct Motion {
        vec3 up{0}, ahead{0}, right{0};
        float spin = 0;       // radians/s to the right
        float sideSpeed = 0;  // units/s to the right
        float slide = 0;      // the part of it that the tyres do not want
        float grip = 0;       // units/s²
        float wheelSpin = 0;  // units/s by which the driven wheels outrun the car
    };

    /// A flight off a ramp.
    struct Leap {
        float time = 0;      // s; 0: it isn't in one
        float fall = 0;      // units/s² beyond those of its weight
        float flipRate = 0;  // radians/s while it turns over
        int flipSteps = 0;   // until it has
    };

    void measureWheels();
    void balance();
    Footing standOnWheels();
    void lookAtGround(Wheel& wheel, Spring& spring, platform::Collider& collider);
    void drive(const Footing& footing);
    float thrust(float grip, float& wheelSpin) const;
    float pushAlong(const Motion& motion, float driven, float drag) const;
    float pushAcross(const Motion& motion);
    void steer(const Motion& motion, float driven, float share);
    float wantedTurn(float sideSpeed, float grip) const;
    void turnWheels(const Motion& motion);
    float assist() const;
    float eagerness() const;
    float handbrake() const;
    void keepUpright();
    void fly(const Footing& footing);
    void turnOver();
    void land();
    void rest(const Footing& footing);

    Ref<platform::RigidBody> body_;
    std::array<Spring, 4> springs_;
    float speed_ = 0;
    float steer_ = 0;      // -1..1, follows the input as fast as a driver turns the wheel
    float cornering_ = 0;  // 0..1: part of the sideways grip in use
    float lying_ = 0;      // s
    Leap leap_;
    float atRest_ = 0;  // s
    vec3 inertia_{1};   // as given to the body
    float wheelbase_ = 2.3f;
};

}  // namespace game
