#pragma once

#include <vector>

#include "people/person.h"
#include "world/roadHeading.h"

namespace platform {
class MeshRenderer;
class ParticleSystem;
}  // namespace platform

namespace game {

class Grid;
class Run;

/// A pedestrian: walks the sidewalks, runs from vehicles, leaps out of their way, and may want a taxi. Nobody moves
/// unseen.
class peasantInput : public person, public laneFollower {
public:
    peasantInput();

    // --- scene values
    float baseSpeed = 1.5f;   ///< units/s of his walk
    int laneDirection = -1;   ///< at corners he prefers to turn right; 1: left
    float waterLevel = -1.5;  ///< height at which he floats

    // --- set before he is switched on
    bool randomWalk = false;   ///< strolls across the land instead of along the sidewalk
    bool fromVehicle = false;  ///< flees from the car that was taken from him

    bool isRunning = false;
    bool jumpAway = false;       ///< is jumping out of a vehicle's way
    bool isTaxiPeasant = false;  ///< waits for a taxi
    bool inWater = false;

    void makeTaxiPeasant();
    void stepOutVehicle();  ///< gets out, and runs
    void goRun();           ///< for 3 s

    void aboutToGetHit(const vec3& fromPosition, float vehicleSpeed, int steerDirection) override;
    void makeRagdoll(bool byBox) override;
    void restoreChar() override;
    void getMoving() override;
    void triggerWater() override;

    void onEnable() override;
    void onDisable() override;
    void onPhysicsStep() override;
    void onFrame() override;

private:
    // peasantInput.cpp
    void shout(const char* man, const char* woman) const;
    void fluit();
    void wake(bool awake);
    void choosePace();
    void setPace(bool runs);
    void leaveCar();
    void stopJumpAway();
    void waitForTaxi();

    // peasantInput_ways.cpp
    void checkIfInverse();
    void goToSideAmount();
    void followSidewalk();
    bool isSidewalk(Cell cell) const;
    RoadTarget nextTarget();
    void stroll();
    void sensorAvoid();
    bool fearsVehicles();

    Ref<Run> gameManager_;
    Ref<Grid> grid_;
    Ref<platform::MeshRenderer> visibleBody_;
    Ref<platform::ParticleSystem> ripples_;
    std::vector<Ref<SceneObject>> vehicleList_;  // came near him, and are not far yet

    bool isAwake_ = false;      // seen and on his feet
    bool skipFrame_ = false;    // who only walks thinks in every other physics step
    float speed_ = 0;           // units/s ahead
    float newSteer_ = 0;        // -1 left .. 1 right
    float fall_ = 0;            // units/s downwards
    bool inverse_ = false;      // the road was to his right when he came, so he keeps left
    float sideAmount_ = 0;      // units to the right of the sidewalk's middle
    vec3 evasion_{0};           // units/s, while he jumps away
    bool dodging_ = false;      // steps back, with his eyes on the vehicle
    bool canFluit_ = false;     // he whistles in every other stride at most
    double avoidJumpTime_ = 0;  // s of game time when he began to run, as all that follow
    double taxiShoutTime_ = 0;
    double nextSteer_ = 0;  // of a stroll
};

}  // namespace game
