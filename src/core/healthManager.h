#pragma once

#include "core/game.h"

namespace game {

class bullBar;
class gameManager;
class thunderCloud;

/// Health of a vehicle, on its root object: takes damage, smokes, burns, is wrecked and blasts what is near. The wreck
/// of the player's vehicle ends the run.
class healthManager : public Component {
public:
    int maxHealth = 1000;           ///< scene value
    int currentHealth = 1000;       ///< full at each activation; below 0 the vehicle is wrecked
    bool destroyed = false;         ///< wrecked
    bool currentMainCar = false;    ///< this is the player's vehicle
    bool isInvinsible = false;      ///< takes no damage
    bool heliAvoidDmg = false;      ///< takes no damage: a helicopter that lifts off
    bool disableEntering = false;   ///< nobody may get in any more
    bool isRoyale = false;          ///< scene value: part of an online match
    bool tanker = false;            ///< scene value: a fuel tanker, whose blast is four times as strong
    int scoreOnDestroy = 0;         ///< scene value: points for wrecking it, for the kinds that pay
    bool secondChance = false;      ///< the exploding bus: survives its first wreck
    float gotOutTimer = 0;          ///< s of game time when the player last left it
    bool hasBullBar = false;        ///< the bull bar is mounted
    float bullBarPower = 0;         ///< its strength
    Ref<game::bullBar> bullBar;     ///< the bull bar itself
    Ref<SceneObject> policeLights;  ///< scene value: the light bar of a police vehicle, or none
    Ref<game::gameManager> gameManager;

    void doDamage(int amount);         ///< the damage call of the whole game
    void doDamageDelayed(int amount);  ///< half a second later, for blasts; spares the player's vehicle
    void setHealth(int healthToSetTo);
    void setHealthMP(int healthMP) { setHealth(healthMP); }  ///< a value from another player's game
    void enterWaterDesroy();                                 ///< online: sunk
    void disableInstap();                                    ///< online: tells everybody that nobody may get in
    void disableInstapMP() { disableEntering = true; }
    void setDriversHealth();  ///< a traffic car that the player takes over lasts three times as long
    void destroyCar();        ///< the wreck

    void onCreate() override;
    void onEnable() override;

private:
    int initialHealth = 0;
};

}  // namespace game
