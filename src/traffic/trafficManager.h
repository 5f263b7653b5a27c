#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "world/gridListener.h"

namespace game {

class Run;

/// One traffic category of the level theme: its templates and their pooled copies.
struct TrafficZone {
    std::vector<Template> trafficPrefab;
    std::vector<Ref<SceneObject>> trafficList;
};

/// Traffic, parked cars, trains, boats, aircraft and the vehicles of special areas: pools them, and places them when
/// the world lays their tile. A pooled vehicle is free while it is inactive.
class trafficManager : public GridListener {
public:
    int activeLevel = 0;                      ///< level theme whose traffic is loaded; set before loadInitial
    std::array<int, 2> gebiedID = {};         ///< MissionArea::Kind of the two mission areas
    std::array<int, 2> specialGebiedID = {};  ///< Special::Kind of the two city specials
    bool lowSpec = false;                     ///< fewer cars for slow devices

    // --- scene values; regions are city, town, inner and outer countryside
    std::array<int, 4> maxTrafficActiveAmount = {20, 16, 9, 6};  ///< cars out at once, by region
    std::array<int, 4> currentChance = {70, 60, 30, 20};  ///< percent: a car drives on a piece of road, by region
    std::array<int, 2> parkedChance = {25, 20};           ///< percent: a car is parked beside it, city and town
    std::array<int, 3> resAmountTraf = {12, 6, 2};        ///< templates of each category
    Template mainCarItem = nullptr;                       ///< a car of the collection that drives as traffic

    std::array<TrafficZone, 3> levelZones;      ///< by category: common, less common, rare
    std::vector<Ref<SceneObject>> mainCarList;  ///< cars of the collection that drive as traffic; none online

    Ref<Run> gameManager;
    Ref<SceneObject> mainCamera;

    void loadInitial();               ///< the first load, for activeLevel
    void switchToLevel(int levelNr);  ///< the player crossed into another level theme

    // Called for tiles as they are laid: the cell, the tile's yaw in degrees, a draw of 0..99 and the cell's region.
    void placeTrafficCarWithChance(int i, int j, int rotation, int random, int zoneNr);
    void placeParkedCar(int i, int j, int rotation, int zoneNr);
    /// "heftruck" (forklift), "containerShip", "containerCraneWater", "yacht" or "golfKart".
    void placeOther(std::string_view type, int i, int j, int rotation, int random, int zoneNr);
    /// Vehicles of special areas: "boat", "heli", "apache", "zombieCar", "tank", "fireFightTruck", "clownCar",
    /// "sportCop", "smallPlane", "circuitCar", "vluchtAuto".
    void placeGebiedItem(int i, int j, int rotation, std::string_view type, int amount);
    /// A railway from its first land cell to the water cell that ends it; direction 0 along j, 1 along i.
    void setupTrain(int beginX, int beginY, int endX, int endY, int direction);

    void onCreate() override;
    void onMap(const Grid& map) override;
    void onTheme(int level, bool isFirst) override;
    void onSpawn(const TileSpawn& thing) override;

private:
    void loadLevel(int levelNr);
    Routine cacheTraffic(bool isPlaying);
    void deloadObjects();
    SceneObject* getTrafficVehicle(int zoneNr);
    bool limitReached(int zoneNr) const;
    bool isAtPlayer(Cell cell) const;
    void place(SceneObject& car, int i, int j, int rotation, bool parked);

    platform::RoutineId caching_ = 0;
};

}  // namespace game
