#pragma once

#include "people/person.h"
#include "world/roadHeading.h"

namespace platform {
class MeshRenderer;
class ParticleSystem;
}  // namespace platform

namespace game {

class Grid;
class Run;

/// A pedestrian: walks the sidewalks, stops for a chat, dodges, flees, and may want a taxi. Nobody moves unseen.
class peasantInput : public person, public laneFollower {
public:
    peasantInput();

    // --- scene values
    float baseSpeed = 1.5f;   ///< units/s of his walk
    int laneDirection = -1;   ///< at corners he prefers to turn right; 1: left
    float waterLevel = -1.5;  ///< height at which he floats

    // --- set before he is switched on
    int crowd = 0;             ///< of the peasantManager: whose ground he keeps to as he strolls
    bool randomWalk = false;   ///< strolls across the land instead of along the sidewalk
    bool fromVehicle = false;  ///< flees from the car that was taken from him
    bool inverse = false;      ///< the road is to his right, so he keeps left

    bool isRunning = false;
    bool jumpAway = false;       ///< is jumping out of a vehicle's way
    bool isTaxiPeasant = false;  ///< waits for a taxi
    bool inWater = false;

    void checkIfInverse();
    void makeTaxiPeasant();
    void stepOutVehicle();  ///< gets out, and runs
    void goRun();           ///< for 3 s
    void waveAt(const vec3& place);
    void meet(peasantInput& other);             ///< walks along with him, or has stopped for a chat
    void spendTime(const std::string& manner);  ///< stays where he is for a while
    bool isResting() const;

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
    void goWalk();
    void leaveCar();
    void stopJumpAway();
    void waitForTaxi();

    // peasantInput_ways.cpp
    void chooseWay();
    void followSidewalk();
    bool isSidewalk(Cell cell) const;
    RoadTarget nextTarget();
    bool waitsAtKerb();
    void fleeFromRoad();
    void goToSideAmount();
    void stroll();
    void sensorAvoid();
    bool isOwnGround(Cell cell) const;
    void lookAround();
    bool getsOn();
    void turnRound();
    void fearVehicles();
    void talkToNeighbour();
    void talkTo(peasantInput& other, float time);
    void rest(const char* manner, const vec3& lookAt, float time);

    Ref<Run> gameManager_;
    Ref<Grid> grid_;
    Ref<platform::MeshRenderer> visibleBody_;
    Ref<platform::ParticleSystem> ripples_;
    Ref<SceneObject> feared_;  // the vehicle that he runs from until it is far

    bool isAwake_ = false;      // seen and on his feet
    bool skipFrame_ = false;    // who only walks thinks in every other physics step
    float speed_ = 0;           // units/s ahead
    float newSteer_ = 0;        // -1 left .. 1 right
    float fall_ = 0;            // units/s downwards
    float sideAmount_ = 0;      // units to the right of the sidewalk's middle
    vec3 evasion_{0};           // units/s, while he jumps away
    bool dodging_ = false;      // steps back, with his eyes on the vehicle
    bool canFluit_ = false;     // he whistles in every other stride at most
    double avoidJumpTime_ = 0;  // s of game time when he began to run, as all that follow
    double taxiShoutTime_ = 0;
    double nextSteer_ = 0;  // of a stroll
    double nextLook_ = 0;
    double restsUntil_ = 0;
    double nextTalk_ = 0;
    vec3 restsTowards_{0};  // where he looks meanwhile
    vec3 lastPlace_{0};     // at the last look
};

}  // namespace game
