#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "platform/render/material.h"
#include "world/building/piecePool.h"
#include "world/generation/mapCodes.h"

namespace game {

class Run;
class lightManagerNew;
enum class Coat;
struct SpecialKind;

using PiecePools = std::map<std::string, PiecePool, std::less<>>;  ///< by kind

/// How a level theme builds in one region. Heights are in twentieths of a storey of 2.5 units.
struct levelRegionValues {
    struct Type {
        int buildingTypeHeight = 20;        ///< of a middle block; 0: the building has none
        int buildingTypeBottemHeight = 20;  ///< of the bottom block; 0: the building is that block alone
        std::vector<std::shared_ptr<platform::Material>> buildingColor;  ///< for parts tagged "colorObject"
    };
    std::vector<Type> types;
    int buildingHeight = 2;     ///< most storeys above the bottom block
    int minBuildingHeight = 1;  ///< fewest, in a city
    int blockAmount = 4;        ///< copies made ahead of each of a type's three blocks
    int type2x2Amount = 6;      ///< copies of large buildings
};

/// Hands out the pieces that the world is laid with: pools them, dresses them and colours them by level theme.
/// Found by the tag "moduleBuilder".
class moduleBuilderScript : public Component {
public:
    using MaterialPerLevel = std::array<std::shared_ptr<platform::Material>, levelThemes>;

    int activeLevel = 0;                      ///< level theme whose pieces are loaded; set before loadInitial
    int uniqueLevelNumber = 0;                ///< seed of the map; one map has one look for all players
    std::array<int, 2> gebiedID = {};         ///< MissionArea::Kind of the two mission areas; set before loadInitial
    std::array<int, 2> specialGebiedID = {};  ///< Special::Kind of the two city specials; set before loadInitial
    bool allowExtraInstantiate = true;        ///< an exhausted pool may grow during play
    bool levelCached = false;                 ///< the level theme's pools are full
    Ref<Run> gameManager;
    Ref<game::lightManagerNew> lightManager;
    Ref<SceneObject> waterPlane;  ///< the sea, coloured by level theme

    // --- scene values: what there is to build with
    std::array<PiecePools, 4> regionBase;  ///< map pieces of every theme, by region and kind
    PiecePools ownItems;                   ///< small objects of beaches, harbours and platforms
    std::array<PiecePools, 4> vegRegion;   ///< small objects of the theme, by region; only the amounts are scene values
    std::array<std::array<levelRegionValues, 3>, levelThemes> level;  ///< by theme and region
    MaterialPerLevel levelMainMaterial, levelMainMaterialPark, levelMainMaterialBorder, levelWaterColor;
    std::vector<std::shared_ptr<platform::Material>> containerMaterials;
    Template landPrefab = nullptr;  ///< plain ground
    PiecePool shore;                ///< walls of the land against the water; the land is at their +x
    int trainStationAmount = 2;     ///< copies made ahead

    void loadInitial();               ///< the first load, for activeLevel
    void switchToLevel(int levelNr);  ///< the player crossed into another level theme
    /// Buildings of an earlier theme go when nothing shows them any more. Called as the world moves on.
    void dropLeftovers();

    /// A piece of that name, active, for its caller to place; none when there is no such piece or all are laid.
    /// `continentNumber` is the cell's level theme, which gives the colours; `hasHeli` keeps small objects off it.
    SceneObject* getGlobalItem(int continentNumber, int regioNumber, std::string_view caseName, bool hasHeli, int posX,
                               int posZ);
    /// A piece of a special area; none when there is no such piece or all are laid.
    SceneObject* getGebiedItem(std::string_view caseName);
    /// A small object of that kind from region r, active: "land", "stoep" and so on.
    SceneObject* getObjectFromList(int r, std::string_view type);
    void addSmallObject(SceneObject& parentObject, int region, std::string_view type);
    /// Up to sixteen containers, in two layers.
    void stapelContainers(SceneObject& parentObject, int region, std::string_view type);
    /// Gives back what was put on a piece.
    void cleanSmallObject(SceneObject& objectToClean);

    /// A large building of region r under a holder that its caller places; none when all are laid.
    SceneObject* build2x2AtLocation(int r, int i, int j, const vec3& rotation);
    /// A building stacked from blocks, under a holder that its caller places. Cell and yaw pick its looks.
    SceneObject* buildSimpleBuildingAtLocation(int r, int i, int j, const vec3& rotation);
    /// Tag of those holders. Whoever clears the cell frees what hangs under one and destroys it.
    static constexpr std::string_view buildingHolder = "buildingHolder";

private:
    struct BuildingType {
        PiecePool bottomSym, middleSym, topCommon;
    };
    struct BuildingRegion {
        std::vector<BuildingType> buildingType;
        PiecePool type2x2;
    };

    void cacheGlobal();
    void cacheAreas();
    bool isOnMap(const SpecialKind& kind) const;
    void setWaterColor(int levelNr);

    Routine startLoading(int theme);
    void loadBuildings(int r, int theme);
    void loadVegetation(int r, int theme);
    void deloadObjects();

    void paint(SceneObject& piece, Coat coat, int continentNumber);
    void dress(SceneObject& piece, std::string_view caseName, int regioNumber, bool hasHeli);

    std::array<BuildingRegion, 3> buildingRegion_;
    PiecePool trainStation_;
    PiecePools areaPieces_;
    int loadedLevel_ = 0;                      // level theme that the buildings in the pools are of
    std::vector<Ref<SceneObject>> leftovers_;  // of earlier themes, still standing
    std::vector<float> randomFloatList_;       // one for each row of cells: streets of buildings look alike
    platform::RoutineId loading_ = 0;
};

}  // namespace game
