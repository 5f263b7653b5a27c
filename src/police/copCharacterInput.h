#pragma once

#include "people/swimmer.h"

namespace game {

class chaseWays;
class copsManager;
class Run;
struct Entrance;
struct Officer;

/// An officer on foot: gets out of his vehicle or comes down a rope, runs after the player, shoots, and arrests him
/// where he has stopped. Called back, he gets in again. Tagged "policeCharacter".
class copCharacterInput : public swimmer {
public:
    copCharacterInput();

    const Officer* kind = nullptr;  ///< scene value: his row
    bool isRocketMan = false;       ///< scene value: flies, and nothing knocks him down
    float targetSpeed = 6;          ///< scene value: units/s
    bool goToSelectedCar = false;   ///< walks to the door of the player's vehicle
    bool mainOfficer = false;       ///< the one who arrests
    double holdsFrom = 0;           ///< s of game time from which he may hold the door of a vehicle that was just taken
    bool hangOut = false;           ///< comes down a helicopter's rope instead of out of a vehicle
    bool neverShoot = false;        ///< does not open fire
    bool isShooting = false;        ///< cleared: a running burst ends
    Ref<SceneObject> ride;          ///< the vehicle that he shall get back into; none: he hunts

    bool mayArrest() const;    ///< is on his feet and hunts
    bool isArresting() const;  ///< comes to the door of the player, who may still drive off

    void makeRagdoll(bool byBox) override;
    void getMoving() override;
    void activateCharacter();  ///< stands on his own from here on
    void correctPosition();    ///< has stepped out of his vehicle; the end of that move tells it
    void enableShoot();        ///< has raised his pistol; that move tells it

    void onEnable() override;
    void onFrame() override;
    void onPhysicsStep() override;

protected:
    bool canDive() const override { return !isRocketMan; }

private:
    /// What he does with his hands while he hunts.
    enum class Stance { runs, aimsAndRuns, aims };
    static constexpr float standsFrom = 3;  // units from his prey where he no longer runs on, but only shoots

    // copCharacterInput.cpp
    bool releaseWhenLeft(const SceneObject& player);
    void flyOff();
    void wait(const SceneObject& player);
    void hunt();
    void getIn();
    void runTo(const vec3& place, float pace);
    void steer();

    // copCharacterInput_shooting.cpp
    void keepDistance(const SceneObject& prey);
    bool isCovered(const SceneObject& prey) const;
    void take(Stance stance, const SceneObject& prey);
    void fire();
    void say(std::string_view line, float volume);
    void resetShout() { canShout = true; }

    // copCharacterInput_arrest.cpp
    bool canArrest(const SceneObject& prey) const;
    void walkToArrest(SceneObject& prey);
    vec3 wayRound(const SceneObject& prey, const vec3& door) const;
    bool isHeldUp(float distance);
    void arrest(SceneObject& vehicle);
    void arrestInMatch(const SceneObject& vehicle);
    void standAtDoor(const Entrance& door);
    Routine openDoor(Entrance door);
    void invokedArrest();

    Ref<copsManager> police;
    Ref<chaseWays> ways;
    Ref<Run> gameManager;

    bool activated = false;  // on his own feet
    vec3 targetPosition{0};  // where he goes
    vec3 spread{0};          // units beside his target, so that they don't run in one line
    float hangingRotateSpeed = 0;
    bool skipFrame = false;  // he looks around in every second physics step

    Stance stance = Stance::runs;
    double fireStartTime = 0;  // s of game time: the last shot
    bool canShout = false;
    double voiceTimer = 0;  // s of game time: his last words

    bool leavesIt = false;         // has arrested once in vain: the next arrest is for others
    bool orientCharacter = false;  // the arrest is done: he stands at the door
    bool canOpen = false;          // and opens it
    float nearestYet = 0;          // units to the door
    double nearerAt = 0;           // s of game time: when he last came nearer
    float holdsFor = 0;            // s that he has held the door
    double closeAt = -1;           // s of game time: when he was last close to it
};

}  // namespace game
