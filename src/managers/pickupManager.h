#pragma once

#include <array>

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

/// The power-ups (tag "pickupManager"): two slots for what the player holds, and the care packages that bring it.
class pickupManager : public Component, public LayoutFields {
public:
    enum Item { heart, armour, engine, speed, boxing, bullBar, jetpack, turret, itemKinds, none = 100 };

    std::array<int, 2> chosenItem{none, none};  ///< kind in each slot
    std::array<int, 2> itemLevel{0, 0};         ///< 0..3

    bool hasArmor = false;           ///< the player's vehicle takes less damage
    int armorAmount = 0;             ///< how much less: the sum of the levels + 1
    bool hasExtraEngine = false;     ///< the player's vehicle has more power
    float enginePowerExtra = 0;      ///< factor of the drive force
    bool hasBoolBar = false;         ///< the player's vehicle has a bull bar
    float bullBarPowerExtra = 0;     ///< 2..10: its strength
    bool hasAppliedJetpack = false;  ///< the character wears a jetpack
    bool hasAppliedBoxing = false;   ///< the character wears boxing gloves

    float avarageCarePackageTime = 50;    ///< s between two packages
    float deviationTimeCarePackage = 10;  ///< s: how much that varies
    Ref<SceneObject> careHelicopter;      ///< brings the packages; switched off while none is due

    void addItem(int itemID);                    ///< the player has picked one up
    void applyCharacterUpgrades();               ///< fits what works on foot
    void applyVehicleUpgrades();                 ///< fits what works in a vehicle
    void checkActiveItems();                     ///< shows which slots work now
    void resetItems();                           ///< empties both slots
    void disableArrow();                         ///< nothing to lead to any more
    void initialCarePackage();                   ///< the run has started: the first package is due soon
    void initiateCarePackage();                  ///< sends one now
    void instantiateItem(const vec3& position);  ///< the crate has landed
};

}  // namespace game
