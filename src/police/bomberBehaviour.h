#pragma once

#include "core/game.h"
#include "police/hunter.h"

namespace game {

class Damageable;
class copsManager;
class Run;

/// A bomber that lays a line of bombs ahead of the player, or a UFO that circles over him and fires homing rockets. It
/// is moved along its way, not by forces.
class bomberBehaviour : public Component, public hunter {
public:
    bomberBehaviour() { offer("shootDownUfo", &bomberBehaviour::shootDownUfo); }

    bool isUfo = false;               ///< scene value
    float speed = 10;                 ///< scene value: units/s
    int bombsAmount = 10;             ///< in a line
    int rocketDamage = 0;             ///< scene value, of UFOs
    Template bomb = nullptr;          ///< scene value, of bombers
    Template apacheRocket = nullptr;  ///< scene value, of UFOs
    float maxSteer = 0.2f;            ///< how sharply it turns: 1 is 200 degrees/s
    float yTarget = 17;               ///< height at which a UFO flies, in units
    float sideAmount = 0;             ///< units beside its target
    bool flyAway = false;             ///< outdated: flies off and releases itself

    void joinSwarm(int index);  ///< UFOs fly at heights and sides of their own
    void shootDownUfo();        ///< the player destroyed it: counts for the hunter quest
    void sendAway() override { flyAway = true; }

    void onCreate() override;
    void onEnable() override;
    void onFrame() override;

private:
    bool releaseWhenLeft();
    void fall();
    void steer(const vec3& aim);
    void attack(const SceneObject& prey);
    Routine dropBombs();
    Routine shootRockets();

    Ref<copsManager> police_;
    Ref<Run> gameManager_;
    Ref<platform::RigidBody> body_;
    Ref<Damageable> health_;
    Ref<SceneObject> angler_;  // the part that banks
    float rotateSpeed_ = 0;    // its turn, as a share like `maxSteer`
    double shootTime_ = 0;     // s of game time: the last attack
};

}  // namespace game
