#pragma once

#include <array>
#include <vector>

#include "world/gridListener.h"

namespace game {

class peasantInput;

/// The pedestrians of one region of the level theme.
struct PeasantZone {
    std::vector<Template> peasantPrefab;
    std::vector<Ref<SceneObject>> peasantList;  ///< pooled; free while inactive
};

/// Fills the sidewalks: pools pedestrians and places them when the world lays their tile.
/// Found by the tag "peasantManager".
class peasantManager : public GridListener {
public:
    static constexpr int zones = 3;  ///< city, town and inner countryside; nobody walks farther out

    int activeLevel = 0;                        ///< level theme under the player; set before loadInitial
    int peasantAmount = 20;                     ///< scene value: pooled for each zone, 20 at most
    int maxActiveAmount = 3;                    ///< scene value: out at once per zone
    std::array<PeasantZone, zones> levelZones;  ///< by region
    bool performingTaxi = false;                ///< a passenger rides; set on boarding, cleared on arrival
    Ref<SceneObject> activeTaxiPeasant;         ///< who waits for a taxi
    Ref<SceneObject> taxiPeasantCircle;         ///< scene value: shows where he stands

    void loadInitial();               ///< the first load, for activeLevel; not online
    void switchToLevel(int levelNr);  ///< the player crossed into another level theme

    /// For tiles as they are laid: the cell, the tile's yaw in degrees, a draw of 0..99 and the cell's region.
    void placePeasant(int i, int j, int rotation, int random, int zoneNr);
    /// He gets out of a car that the player takes, and runs straight ahead for good.
    void placeDriver(const vec3& place, float yaw, int zoneNr);

    void onFrame() override;
    void onTheme(int level, bool isFirst) override;
    void onSpawn(const TileSpawn& thing) override;

private:
    Routine loadLevel(int levelNr, bool isPlaying);
    peasantInput* getPeasant(int zoneNr) const;
    int currentlyActiveCount(int zoneNr) const;
    void tryTaxi(peasantInput& pedestrian, int zoneNr);
    bool playerDrivesTaxi() const;

    platform::RoutineId loading_ = 0;
};

}  // namespace game
