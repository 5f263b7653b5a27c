/*
 * Fills, swaps and empties the pools that the world is laid from, in three groups with different
 * lifetimes. The global pools are topped up once by cacheGlobal, the area pools are filled by
 * cacheAreas for what this map holds, and the theme pools are replaced whenever startLoading runs.
 * loadInitial does all three, while switchToLevel touches only the theme pools. The map number,
 * the active theme and the area ids must be set before loadInitial, which reads them. Pieces of an
 * old theme that still stand wait in leftovers_ until dropLeftovers finds them switched off.
 */
#include "world/building/moduleBuilderScript.h"

#include "platform/render/meshRenderer.h"
#include "services/soundManager.h"
#include "world/building/lightManagerNew.h"
#include "world/building/pieceTable.h"

namespace game {

void moduleBuilderScript::loadInitial() {
    cacheGlobal();
    // Ends an earlier load first, so that two routines never fill the same theme pools.
    endRoutine(loading_);
    loading_ = run(startLoading(activeLevel));
    cacheAreas();
    if (auto* sounds = find<soundManager>("soundManager")) {
        sounds->activeLevelNumber = activeLevel;
        sounds->switchToSong("sport");
    }
    if (lightManager) lightManager->switchLightIntensity(activeLevel, true);
    setWaterColor(activeLevel);
}

void moduleBuilderScript::switchToLevel(int levelNr) {
    endRoutine(loading_);  // of a theme that the player only brushed
    loading_ = run(startLoading(levelNr));
    activeLevel = levelNr;
    if (auto* sounds = find<soundManager>("soundManager")) {
        sounds->activeLevelNumber = levelNr;
        sounds->levelOrRegionSwap();
    }
    if (lightManager) lightManager->switchLightIntensity(levelNr, false);
}

void moduleBuilderScript::setWaterColor(int levelNr) {
    if (!waterPlane) return;
    if (auto* surface = waterPlane->getInChildren<platform::MeshRenderer>())
        surface->setSharedMaterial(levelWaterColor[levelNr]);
}

// --- pools that live as long as the scene

void moduleBuilderScript::cacheGlobal() {
    constexpr int rows = 2000;  // the longest side of a map; longer ones repeat
    // A generator of its own, seeded by the map, so these values do not depend on how many numbers
    // tileRandom has already given out.
    platform::Random byMap(static_cast<uint64_t>(uniqueLevelNumber));
    randomFloatList_.resize(rows);
    for (float& value : randomFloatList_) value = byMap.fraction();

    // Only the shortfall is made: a pool with 6 of 10 copies gets 4. One that grew past its amount
    // gives a negative count, for which fill makes nothing.
    for (PiecePools& region : regionBase)
        for (auto& [kind, pool] : region) pool.fill(scene(), engine().tileRandom, pool.amount - pool.size());
    shore.fill(scene(), engine().tileRandom, shore.amount - shore.size());
    for (auto& [kind, pool] : ownItems) {
        if (pool.size() > 0) continue;
        // An amount of 0 stands for one copy of each variant.
        if (pool.amount > 0)
            pool.fill(scene(), engine().tileRandom, pool.amount);
        else
            pool.fillEach(scene());
    }
}

// An area counts as present when either of its owner's two slots names it. Kinds of every map pass
// first, because their area number means nothing.
bool moduleBuilderScript::isOnMap(const SpecialKind& kind) const {
    if (kind.owner == SpecialKind::everyMap) return true;
    const auto& areas = kind.owner == SpecialKind::mission ? gebiedID : specialGebiedID;
    return areas[0] == kind.area || areas[1] == kind.area;
}

void moduleBuilderScript::cacheAreas() {
    for (const SpecialKind& kind : allSpecialKinds()) {
        // The entry is made even for a kind that this map lacks. Its pool then stays empty, and
        // getGebiedItem gives none for it.
        PiecePool& pool = areaPieces_[std::string(kind.name)];
        if (!isOnMap(kind) || pool.size() > 0) continue;
        pool.templates = engine().resources.loadAll(kind.path);
        // A path that gives no set of variants is tried as one single template.
        if (pool.templates.empty())
            if (Template single = engine().resources.load(kind.path)) pool.templates = {single};
        if (kind.amount > 0)
            pool.fill(scene(), engine().tileRandom, kind.amount);
        else
            pool.fillEach(scene());
    }
}

// --- pools of one level theme

Routine moduleBuilderScript::startLoading(int theme) {
    co_await endOfFrame();
    deloadObjects();  // only now: until here tiles may still be laid with the earlier theme
    // Changes together with the pools, whereas switchToLevel changes activeLevel at once.
    // Buildings therefore read their values by loadedLevel_.
    loadedLevel_ = theme;
    // Online the same places of the pools must hold the same things for all players.
    if (scene().isMatch) engine().tileRandom.reseed(static_cast<uint64_t>(uniqueLevelNumber));
    for (int r = 0; r < 3; ++r) loadBuildings(r, theme);
    for (int r = 0; r < 4; ++r) loadVegetation(r, theme);
    levelCached = true;
}

// Folders count themes and building types from 1 but regions from 0: theme 0, region 2, type 0
// reads "building modules/level1/region2/buildingType1".
void moduleBuilderScript::loadBuildings(int r, int theme) {
    platform::Resources& resources = engine().resources;
    const levelRegionValues& values = level[theme][r];
    platform::Random& random = engine().tileRandom;
    std::string folder = "building modules/level" + std::to_string(theme + 1);
    std::string region = folder + "/region" + std::to_string(r);

    BuildingRegion& built = buildingRegion_[r];
    // The old pools can be thrown away here because deloadObjects has already destroyed their
    // copies or moved them to leftovers_.
    built.buildingType = std::vector<BuildingType>(values.types.size());
    for (size_t t = 0; t < built.buildingType.size(); ++t) {
        std::string type = region + "/buildingType" + std::to_string(t + 1);
        for (auto [pool, name] : {std::pair(&built.buildingType[t].bottomSym, "/bottomSym"),
                                  std::pair(&built.buildingType[t].middleSym, "/middleSym"),
                                  std::pair(&built.buildingType[t].topCommon, "/topCommon")}) {
            pool->templates = resources.loadAll(type + name);
            pool->fill(scene(), random, values.blockAmount);
        }
    }
    built.type2x2.templates = resources.loadAll(region + "/2x2");
    built.type2x2.fill(scene(), random, values.type2x2Amount);

    // All regions share one station pool, so it is filled along with region 0 only.
    if (r > 0) return;
    Template station = resources.load(folder + "/anyRegion/trainStation");
    if (station) trainStation_.templates = {station};
    trainStation_.fill(scene(), random, trainStationAmount);
}

void moduleBuilderScript::loadVegetation(int r, int theme) {
    std::string region = "building modules/level" + std::to_string(theme + 1) + "/region" + std::to_string(r) + "/veg/";
    for (auto& [kind, pool] : vegRegion[r]) {
        pool.templates = engine().resources.loadAll(region + kind);
        // One of each variant for "weg"; the other kinds get random variants. In a match "land" is
        // doubled, so an amount of 12 makes 24.
        if (kind == "weg")
            pool.fillEach(scene());
        else
            pool.fill(scene(), engine().tileRandom, scene().isMatch && kind == "land" ? 2 * pool.amount : pool.amount);
    }
}

/// What still stands in the player's view stays until it is out of sight.
void moduleBuilderScript::deloadObjects() {
    // Empties a pool but keeps hold of the copies that are still active, since the pool forgets
    // them.
    auto dissolve = [this](PiecePool& pool) {
        std::vector<Ref<SceneObject>> standing = pool.dissolve();
        leftovers_.insert(leftovers_.end(), standing.begin(), standing.end());
    };
    for (BuildingRegion& region : buildingRegion_) {
        for (BuildingType& type : region.buildingType)
            for (PiecePool* pool : {&type.bottomSym, &type.middleSym, &type.topCommon}) dissolve(*pool);
        dissolve(region.type2x2);
    }
    dissolve(trainStation_);
    for (PiecePools& region : vegRegion)
        for (auto& [kind, pool] : region) dissolve(pool);
}

// Must be called again and again, as each call removes only what is switched off by then. Entries
// whose object is already gone are dropped too.
void moduleBuilderScript::dropLeftovers() {
    std::erase_if(leftovers_, [](const Ref<SceneObject>& object) {
        if (object && object->isActive()) return false;
        if (object) object->destroy();
        return true;
    });
}

}  // namespace game
