#pragma once

#include <array>
#include <optional>
#include <vector>

#include "world/gridListener.h"

namespace game {

class Grid;
class peasantInput;
class pastime;

/// Whom one meets where. Those of a region have its number; the others keep to a place of their own.
struct Crowd {
    enum Code { locals = -1, nobody = 3, bathers, traders, fairgoers, count };  ///< locals: whoever lives there
};

/// The pedestrians of one crowd of the level theme.
struct PeasantZone {
    std::vector<Template> peasantPrefab;
    std::vector<Ref<SceneObject>> peasantList;  ///< pooled; free while inactive
};

/// Fills the sidewalks: pools pedestrians and places them when the world lays their tile.
/// Found by the tag "peasantManager".
class peasantManager : public GridListener {
public:
    /// Folders of the templates, by crowd.
    static constexpr std::array<const char*, Crowd::count> homes = {"region0", "region1", "region2", nullptr,
                                                                    "beach",   "market",  "fair"};

    int activeLevel = 0;                               ///< level theme under the player; set before loadInitial
    int peasantAmount = 20;                            ///< scene value: pooled for each crowd, 20 at most
    int maxActiveAmount = 3;                           ///< scene value: out at once per crowd
    std::array<PeasantZone, Crowd::count> levelZones;  ///< by region, and by `Crowd`
    bool performingTaxi = false;                       ///< a passenger rides; set on boarding, cleared on arrival
    Ref<SceneObject> activeTaxiPeasant;                ///< who waits for a taxi
    Ref<SceneObject> taxiPeasantCircle;                ///< scene value: shows where he stands

    void loadInitial();               ///< the first load, for activeLevel; not online
    void switchToLevel(int levelNr);  ///< the player crossed into another level theme

    /// For tiles as they are laid: the cell, the tile's yaw in degrees, a draw of 0..99 and the cell's region.
    /// Or for a driver who flees from a car taken by the player: rotation 2 (right door) or 3 (left door), the place in
    /// hundredths of a unit, a quarter of the car's yaw, the region and the car.
    void placePeasant(int i, int j, int rotation, int random, int zoneNr, SceneObject* stepOutParent = nullptr);
    void placeGuest(const pastime& place);  ///< somebody is found there already

    static int crowdAt(const Grid& grid, int i, int j);  ///< who walks about on a cell

    void onFrame() override;
    void onTheme(int level, bool isFirst) override;
    void onSpawn(const TileSpawn& thing) override;

private:
    Routine loadLevel(int levelNr, bool isPlaying);
    peasantInput* getPeasant(int zoneNr) const;
    int currentlyActiveCount(int zoneNr) const;
    peasantInput* callOut(int crowd) const;  // the next one, if not too many are out
    void placeWalkers(int i, int j, int rotation, int crowd);
    peasantInput* placeWalker(int i, int j, int rotation, int crowd);
    bool hasRoom(const vec3& place) const;
    bool isTaken(const vec3& place, float radius) const;
    std::optional<vec3> playersWay() const;
    void fillStreets();
    void placeDriver(const vec3& place, float yaw, int zoneNr);
    void makeRoom(int zoneNr, float from = 42) const;
    void tryTaxi(peasantInput& pedestrian, int zoneNr);
    bool playerDrivesTaxi() const;

    void dismissStrangers();

    platform::RoutineId loading_ = 0;
    std::vector<Ref<SceneObject>> strangers_;  // of the theme before, who were in view as it changed
};

}  // namespace game
