#pragma once

#include <memory>
#include <vector>

#include "core/game.h"
#include "platform/render/particleSystem.h"
#include "weapons/damageable.h"

namespace platform {
struct Material;
class MeshRenderer;
}  // namespace platform

namespace game {

class bullBar;
class Run;
class thunderCloud;

/// Health of a vehicle, on its root object: takes damage, smokes, burns, is wrecked and blasts what is near. The wreck
/// of the player's vehicle ends the run.
class healthManager : public Damageable {
public:
    int maxHealth = 1000;                        ///< scene value
    int currentHealth = 1000;                    ///< full at each activation; below 0 the vehicle is wrecked
    bool currentMainCar = false;                 ///< this is the player's vehicle
    bool isInvinsible = false;                   ///< takes no damage
    bool heliAvoidDmg = false;                   ///< takes no damage: a helicopter that lifts off
    bool disableEntering = false;                ///< nobody may get in any more
    bool tanker = false;                         ///< scene value: a fuel tanker, whose blast is four times as strong
    int scoreOnDestroy = 0;                      ///< scene value: points for wrecking it
    bool wreckStays = false;                     ///< scene value: the wreck is not taken away
    bool secondChance = false;                   ///< the exploding bus: survives its first wreck
    float gotOutTimer = 0;                       ///< s of game time when the player last left it
    bool hasBullBar = false;                     ///< the bull bar is mounted
    float bullBarPower = 0;                      ///< its strength
    Ref<game::bullBar> bullBar;                  ///< the bull bar itself
    Ref<SceneObject> policeLights;               ///< scene value: the light bar of a police vehicle, or none
    Ref<platform::ParticleSystem> rook1, rook2;  ///< scene values: smoke and fire; made where the template has none
    Ref<Run> gameManager;

    void doDamage(int amount) override;         ///< the damage call of the whole game
    void doDamageDelayed(int amount) override;  ///< half a second later, for blasts; spares the player's vehicle
    void setHealth(int healthToSetTo);
    void enterWaterDesroy();  ///< online: sunk
    void disableInstap();     ///< online: tells everybody that nobody may get in
    void setDriversHealth();  ///< a traffic car that the player takes over lasts three times as long
    void destroyCar();        ///< the wreck
    bool useSecondChance();   ///< the exploding bus goes on with half its health, once in a run; false for others

    void onEnable() override;
    void onStart() override;
    void onLateFrame() override;
    void onDisable() override;
    void onContact(const platform::Contact& contact) override;

private:
    void enableDamage() { canTakeDamage_ = true; }
    bool isSeen() const;
    bool sharesDamage(int& amount) const;
    void takeBlast();
    void wreck();
    void endRun();
    void showSmoke();
    void setParticleColors();
    void stopFall();

    // healthManager_wreck.cpp
    void explode();
    Routine rumble();
    void leap();
    void burn();
    void unburn();
    void endDrive();
    void checkContractProgress();
    void activateRewardSlowMotion();
    void loseRole();
    void takeAway();
    void disableObject();

    bool hasDriversHealth_ = false;
    int delayedDamage_ = 0;       // of a blast, about to act
    bool canTakeDamage_ = false;  // from collisions, 1 s after each activation
    Ref<game::thunderCloud> lightning_;
    Ref<SceneObject> exp_;  // the explosion, rides along with the wreck
    struct Unburnt {
        Ref<platform::MeshRenderer> renderer;
        std::shared_ptr<platform::Material> look;
    };
    std::vector<Unburnt> unburnt_;  // how the wreck looked before
};

}  // namespace game
