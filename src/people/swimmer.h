#pragma once

#include "people/person.h"
#include "platform/physics/physics.h"

namespace platform {
class ParticleSystem;
}

namespace game {

/// Who also dives, swims and climbs: the player's character and officers.
class swimmer : public person {
public:
    bool isInWater = false;       ///< swims
    bool isJumpingWater = false;  ///< dives or swims
    bool downToWater = false;     ///< sinks to the water's level
    bool exitWater = false;       ///< climbs out at an edge, for 2 s at most
    bool isPreClimbing = false;   ///< begins to climb a wall
    bool isClimbing = false;
    bool canTurn = true;       ///< false from the begin of a climb until he walks again
    float speed = 6;           ///< units/s
    float swimSpeed = 4;       ///< units/s
    float waterLevel = -1.5;   ///< height of a swimmer's place
    float landLevel = 0.395f;  ///< height above which he is out of the water

    void triggerWater() override;
    void climbEnded();  ///< the end of the climb tells it

    void onDisable() override;

protected:
    /// `edgeAngle`: how squarely he must face an edge to climb out there, in degrees.
    swimmer(const FallHabits& falls, float edgeAngle);

    /// In each physics step: dives where water lies ahead, and climbs what is in his way.
    void lookAhead();
    /// In each frame: moves him as fast as he `walks` (units/s, level), but for what water, walls and gravity make of
    /// it.
    void go(const vec3& walks);
    void leaveWater();  ///< without climbing out: he flies, boards a boat, or stands on land after all

    virtual bool canDive() const { return true; }
    /// Whether he would climb what has this tag.
    virtual bool canClimb(std::string_view /*tag*/) const { return true; }
    virtual void climbsOut() {}  ///< has just reached an edge

private:
    bool hasWaterAhead() const;
    void dive();
    void diveDown() { downToWater = true; }
    void diveFails();
    void swim();
    bool hasReachedEdge();
    void endClimbOut() { exitWater = false; }
    void senseWall();
    void climbChar();
    void resetMovement();
    void splash(bool on);

    float edgeAngle_;
    float edgeYaw_ = 0;       // degrees; the way onto the land where he climbs out
    float heightFactor_ = 1;  // how fast he climbs out: less at low edges
    int climbSpeed_ = 0;      // by the height of the wall, in tenths of a unit
    float fall_ = 0;          // units/s downwards
    double nextDive_ = 0;     // s of game time
    Ref<platform::ParticleSystem> ripples_;
};

}  // namespace game
