#pragma once

#include "core/game.h"

namespace game {

/// Makes a vehicle of the collection what it is: its model, stats, upgrades, sound and paint. Its presence marks a
/// vehicle of the collection. Rarity: 0 common, 1 rare, 2 epic, 3 legendary, 4 mystery; numbers count from 0.
class setupVehicle : public Component {
public:
    bool byTraffic = false;    ///< an extra traffic car: random vehicle and paint, no upgrades
    bool byPrefs = true;       ///< the vehicle that the player selected; else raritySet and numberSet, set beforehand
    int raritySet = 0;         ///< of the vehicle that was built
    int numberSet = 0;         ///< of the vehicle that was built, within its rarity
    bool extraDamage = false;  ///< deals double damage in collisions
    bool isRoyale = false;     ///< belongs to an online match
    Ref<SceneObject> helm;     ///< rider figure of an open vehicle, shown while it is driven
    Ref<SceneObject> mainCharacter;  ///< the player's character, set up together with the car

    /// Online, somebody entered: police speed, colours and light bar, or the owner's own.
    void setupVehicleAfterEnter(bool isCop);
};

}  // namespace game
