#pragma once

#include "people/swimmer.h"

namespace game {

class copsManager;
class Run;
struct Entrance;
struct Officer;

/// An officer on foot: gets out of his vehicle or comes down a rope, runs after the player, shoots, and arrests him
/// where he has stopped. Tagged "policeCharacter".
class copCharacterInput : public swimmer {
public:
    copCharacterInput();

    const Officer* kind = nullptr;  ///< scene value: his row
    bool isRocketMan = false;       ///< scene value: flies, and nothing knocks him down
    int shouts = 0;                 ///< scene value: which of the two sets is his
    float targetSpeed = 6;          ///< scene value: units/s
    bool goToSelectedCar = false;   ///< walks to the door of the player's vehicle
    bool mainOfficer = false;       ///< the one who arrests
    bool hangOut = false;           ///< comes down a helicopter's rope instead of out of a vehicle
    bool isShooting = false;        ///< cleared: a running burst ends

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

    // copCharacterInput.cpp
    bool releaseWhenLeft(const SceneObject& player);
    void wait(const SceneObject& player);
    void hunt();
    void runStraight(const vec3& place);
    void runTo(vec3 place, float pace);
    vec3 wayPast(const vec3& aim);
    bool isHeldUp();
    void steer();
    float lookAside(float side) const;

    // copCharacterInput_shooting.cpp
    void keepDistance(const SceneObject& prey);
    void take(Stance stance);
    void fire();
    void say(std::string_view line, float volume);
    void resetShout() { canShout_ = true; }

    // copCharacterInput_arrest.cpp
    bool canArrest(const SceneObject& prey) const;
    void walkToArrest(SceneObject& prey);
    void leaveToColleague();
    void arrest(SceneObject& vehicle);
    void arrestInMatch(const SceneObject& vehicle);
    void standAtDoor(const Entrance& door);
    Routine openDoor(Entrance door);
    void invokedArrest();

    Ref<copsManager> police_;
    Ref<Run> gameManager_;

    bool activated_ = false;  // on his own feet
    vec3 targetPosition_{0};  // where he goes
    vec3 spread_{0};          // units beside his target, so that they don't run in one line
    float hangingRotateSpeed_ = 0;
    double gotOnAt_ = 0;      // s of game time: nothing held him up; ahead of now while he turns round
    float goesAlong_ = 0;     // what is in his way, to the right of it (1) or to the left (-1); 0: his way is free
    bool wasHeldUp_ = false;  // once on his way to an arrest
    bool skipFrame_ = false;  // he looks around in every second physics step

    Stance stance_ = Stance::runs;
    double fireStartTime_ = 0;  // s of game time: the last shot
    bool canShout_ = false;
    double voiceTimer_ = 0;  // s of game time: his last words

    bool orientCharacter_ = false;  // the arrest is done: he stands at the door
    bool canOpen_ = false;          // and opens it
};

}  // namespace game
