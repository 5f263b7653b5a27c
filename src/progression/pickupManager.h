#pragma once

#include <array>

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

class gameManager;
class pijlScriptItem;

/// The power-ups (tag "pickupManager"): two slots for what the player holds, and the care packages that bring it.
class pickupManager : public Component, public LayoutFields {
public:
    enum Item { heart, armour, enginePower, speed, boxing, bullBar, jetpack, turret, itemKinds, none = 100 };

    std::array<int, 2> chosenItem{none, none};  ///< kind in each slot
    std::array<int, 2> itemLevel{0, 0};         ///< 0..3

    bool hasArmor = false;        ///< the player's vehicle takes less damage
    int armorAmount = 0;          ///< how much less: the sum of the levels + 1
    bool hasExtraEngine = false;  ///< the player's vehicle has more power
    float enginePowerExtra = 0;   ///< factor of the drive force
    bool hasBoolBar = false;      ///< the player's vehicle has a bull bar
    float bullBarPowerExtra = 0;  ///< 2..10: its strength

    float avarageCarePackageTime = 50;    ///< s between two packages
    float deviationTimeCarePackage = 10;  ///< s: how much that varies
    bool forceItem = false;               ///< for trials: each package brings `forcedItemId`
    int forcedItemId = heart;

    // --- scene values
    std::array<vec4, itemKinds / 2> rarity{};      ///< colour of each two kinds, from common to rare
    std::array<Template, itemKinds> itemPrefab{};  ///< what of each kind lies in the street
    Ref<SceneObject> careHelicopter;               ///< brings the packages; switched off while none is due
    Ref<SceneObject> uitroepteken;                 ///< an exclamation mark over the player
    Ref<pijlScriptItem> showArrow;                 ///< leads to the package

    void addItem(int itemID);                    ///< the player has picked one up
    void applyCharacterUpgrades();               ///< fits what works on foot
    void applyVehicleUpgrades();                 ///< fits what works in a vehicle
    void checkActiveItems();                     ///< shows which slots work now
    void resetItems();                           ///< empties both slots
    void disableArrow();                         ///< nothing to lead to any more
    void initialCarePackage();                   ///< the run has started: the first package is due soon
    void initiateCarePackage();                  ///< sends one now
    void instantiateItem(const vec3& position);  ///< the crate has landed

    void onStart() override;
    void onLateFrame() override;

private:
    // --- the slots
    int heldCount(int kind) const;
    int strengthOf(int kind) const;
    void changed(size_t slot, bool isFirst);
    void setSprites();
    void InvokedBoxing();

    // pickupManager_delivery.cpp
    int generateItemId(int copLevel) const;
    vec3 getPositionAir() const;
    void showUitroepteken();
    void disableUitroepteken();
    void resetInstantiate() { canInstantiate_ = true; }

    Ref<gameManager> run_;
    Ref<SceneObject> currentActiveItem_;  // lies in the world
    int nextItemId_ = heart;              // in the package under way
    bool canInstantiate_ = true;

    /// What shows of a slot.
    struct Slot {
        LayoutField frame;     // bright while it works
        LayoutField icon;      // what is in it
        LayoutField ring;      // closes with the level
        LayoutField arriving;  // an icon that flies in
    };
    Slot slots_[2] = {{{this, "itemAnimator"}, {this, "item1"}, {this, "itemOutline1"}, {this, "animItem1"}},
                      {{this, "itemAnimator2"}, {this, "item2"}, {this, "itemOutline2"}, {this, "animItem2"}}};
};

}  // namespace game
