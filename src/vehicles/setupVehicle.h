#pragma once

#include <optional>

#include "core/game.h"
#include "core/ownedEntries.h"
#include "vehicles/dressedVehicle.h"
#include "vehicles/vehicleTable.h"

namespace game {

class vehiclePhysics;

/// Makes a vehicle of the collection what it is: its model, stats, upgrades, sound and paint. Its presence marks a
/// vehicle of the collection. Rarity: 0 common, 1 rare, 2 epic, 3 legendary, 4 mystery; numbers count from 0.
class setupVehicle : public Component {
public:
    bool byTraffic = false;  ///< an extra traffic car: random vehicle and paint, no upgrades
    bool byPrefs = true;     ///< the vehicle that the player selected; else raritySet and numberSet, set beforehand
    int raritySet = 0;       ///< of the vehicle that was built
    int numberSet = 0;       ///< of the vehicle that was built, within its rarity
    std::optional<VehicleDress> dressSet;  ///< online: what its owner brings, in place of all that
    bool extraDamage = false;              ///< deals double damage in collisions
    Ref<SceneObject> helm;                 ///< rider figure of an open vehicle, shown while it is driven

    // --- scene values
    float motorMultiplier = 1.05f;    ///< factor of every motor power
    float healthMultiplier = 1;       ///< factor of every health
    float handlingExtra = 0.1f;       ///< added to the handling of common and rare vehicles
    float extraSpeedFactor = 1.2f;    ///< online: factor of police cars' speed and force
    Template policeLights = nullptr;  ///< the light bar of online police cars

    void onCreate() override;

    const VehicleStats& stats() const;  ///< of the vehicle that was built

    /// Online, somebody entered: police speed, colours and light bar, or the owner's own.
    void setupVehicleAfterEnter(bool isCop);

private:
    const VehicleTable& table() const;
    void setupMainVehicle();
    void setupExtraTraffic();
    void pickVehicle();
    CollectionPick pickIdentity();
    CollectionPick pickForTraffic() const;
    CollectionPick robotCar() const;
    void placeModel();
    void applyStats(const VehicleStats& stats);
    void applySpecials(const VehicleStats& stats);
    void applyUpgrade(int level);
    void applyHealth(float health);
    void applySound(const VehicleStats& stats);
    void checkColor();
    void setCopSpeed(bool isCop);
    void setVisualsCop(bool isCop);

    Ref<vehiclePhysics> physics_;
    Ref<SceneObject> model_;
    VehicleDress dress_;
    float baseSpeed_ = 0, baseDriveForce_ = 0;  // without the police's extra
};

}  // namespace game
