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
    bool exitWater = false;       ///< climbs out at an edge
    bool isPreClimbing = false;   ///< begins to climb a wall
    bool isClimbing = false;
    bool canTurn = true;      ///< false from the begin of a climb until he walks again
    float speed = 6;          ///< units/s
    float swimSpeed = 4;      ///< units/s
    float waterLevel = -1.5;  ///< height of a swimmer's place

    void triggerWater() override;
    void climbEnded();  ///< the end of the climb tells it

    void onDisable() override;

protected:
    explicit swimmer(const FallHabits& falls);

    /// In each physics step: dives where water lies ahead, and climbs what is in his way.
    void lookAhead();
    /// In each frame: moves him as fast as he `walks` (units/s, level), but for what water, walls and gravity make of
    /// it.
    void go(const vec3& walks);
    void leaveWater();           ///< without climbing out: he boards a boat, or stands on land after all
    void riseOut(float atMost);  ///< upwards: nobody steers him, for some seconds

    virtual bool canDive() const { return true; }
    /// Whether he would climb what has this tag.
    virtual bool canClimb(std::string_view /*tag*/) const { return true; }
    virtual void climbsOut() {}  ///< has just reached an edge

    vec3 moveDirection{0};  ///< units/s, of his last step; in the air he keeps it

private:
    bool runsIntoWater() const;
    bool isWater(const vec3& away) const;  // so far from him
    void dive();
    void diveDown() { downToWater = true; }
    void diveFails();
    void swim();
    bool checkIfClimbOutWater();
    void swimAlong(const vec3& shore, const vec3& middle);
    void climbOut();
    bool checkAboveEdge() const;
    void falseExitWater() { exitWater = false; }
    void senseWall();
    void climbChar();
    void resetMovement();
    void splash(bool on);

    float heightFactor_ = 1;  // of the pace at which he climbs out: less at a low edge
    int climbSpeed_ = 0;      // by the height of the wall, in tenths of a unit
    double nextDive_ = 0;     // s of game time
    Ref<platform::ParticleSystem> ripples_;
};

}  // namespace game
