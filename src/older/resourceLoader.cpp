/*
 * Fills pools with copies of map pieces, hands out free ones by name and dresses them for a level.
 * `loadLevel` gathers templates from the level's folders, and the two cache methods copy them into
 * the pools and fill these, so they must run after it and before pieces are taken. `getBasic`
 * translates a name into a kind, takes a piece from that pool and lets `colour` pick textures and
 * pass them to the piece's colour managers. The flags for harbour, beach and border are read
 * there, and cleared only by paints that depend on the ground.
 */
#include "older/resourceLoader.h"

#include <algorithm>
#include <span>

#include "platform/engine.h"

namespace game {

namespace {

// Their templates must already be in the pools, since `cacheStaticObjects` fills these without
// loading or assigning any.
constexpr std::string_view staticKinds[] = {"landEmpty",
                                            "waterStraight",
                                            "waterCorner1",
                                            "waterCross",
                                            "trainCrossWater",
                                            "trainCrossWaterHolland",
                                            "trainCrossWaterLong",
                                            "trainCrossTrainLong",
                                            "roadBridge",
                                            "roadBridgeBorder",
                                            "roadStraight",
                                            "roadCorner",
                                            "roadTSplit",
                                            "roadCross",
                                            "dirtRoadStraight",
                                            "dirtRoadCorner",
                                            "dirtRoadTSplit",
                                            "dirtRoadCross",
                                            "dirtRoadBridge",
                                            "dirtRoadBridgeHolland",
                                            "dirtRoadBridgeMedieval",
                                            "border",
                                            "border2",
                                            "roadBorder",
                                            "train",
                                            "trainCrossRoad",
                                            "trainCrossDirt",
                                            "trainCrossTrain"};

/// Each has a folder of templates in every level.
constexpr std::string_view levelKinds[] = {
    "cityBuildings", "cityOpvulling", "townBuildings",    "beachBuildings",   "beachVulling",   "industrie",
    "diversMeuk",    "diversNatuur",  "twentyTwoCity1",   "twentyTwoCity2",   "twentyTwoCity3", "twentyTwoCity4",
    "twentyTwoTown", "grootGebied",   "generalBuildings", "sideWalkStraight", "sideWalkBend"};

// Their templates come from `ofScene` of the current level, not from a folder. `getBasic` knows
// none of these names.
constexpr std::string_view singleKinds[] = {"kleinGebied", "roadBridgeLong", "waterBridge", "ocean"};

// Decides in `colour` which manager gets the piece and whether the ground counts. A template must
// carry the managers of its paint, because they are used there without a test.
enum class Paint { none, strip, road, land, longRiver, river, rail, railJunction, railOverRiver };

// `name` is what callers ask for, `kind` the pool that serves it, and the two can cross: the name
// `trainCrossWaterLong` takes from `trainCrossTrainLong`, while the kind `trainCrossWaterLong` is
// reached as `trainWaterLong`.
struct Piece {
    std::string_view name, kind;
    Paint paint = Paint::none;
};

/// What is asked for under another name than its kind's, or gets colours.
constexpr Piece pieces[] = {{"landEmpty", "landEmpty", Paint::land},
                            {"border2", "border2", Paint::strip},
                            {"sideWalkStraight", "sideWalkStraight", Paint::strip},
                            {"sideWalkBend", "sideWalkBend", Paint::strip},
                            {"waterStraight", "waterStraight", Paint::river},
                            {"waterCorner", "waterCorner1", Paint::river},
                            {"waterCross", "waterCross", Paint::river},
                            {"roadBorder", "roadBorder", Paint::road},
                            {"roadStraight", "roadStraight", Paint::road},
                            {"roadCorner", "roadCorner", Paint::road},
                            {"roadTSplit", "roadTSplit", Paint::road},
                            {"roadCross", "roadCross", Paint::road},
                            {"roadStraightBridge", "roadBridge", Paint::road},
                            {"roadStraightBridgeBorder", "roadBridgeBorder"},
                            {"dirtroadStraight", "dirtRoadStraight", Paint::road},
                            {"dirtroadCorner", "dirtRoadCorner", Paint::road},
                            {"dirtroadTSplit", "dirtRoadTSplit", Paint::road},
                            {"dirtroadCross", "dirtRoadCross", Paint::road},
                            {"dirtroadStraightBridge", "dirtRoadBridge", Paint::road},
                            {"dirtroadStraightBridgeBorder", "roadBridgeBorder"},
                            {"train", "train", Paint::rail},
                            {"trainRoad", "trainCrossRoad", Paint::road},
                            {"trainDirtRoad", "trainCrossDirt", Paint::road},
                            {"trainWater", "trainCrossWater", Paint::railOverRiver},
                            {"trainCross", "trainCrossTrain", Paint::railJunction},
                            {"trainWaterLong", "trainCrossWaterLong", Paint::longRiver},
                            {"trainCrossWaterLong", "trainCrossTrainLong", Paint::longRiver},
                            {"border", "border"}};

Piece pieceNamed(std::string_view name) {
    for (const Piece& piece : pieces)
        if (piece.name == name) return piece;
    // Counts on the two pavements being the last entries of `levelKinds`; a new kind of building
    // has to go before them.
    const auto buildings = std::span(levelKinds).first(std::size(levelKinds) - 2);  // without the pavements
    const bool isBuilding = std::find(buildings.begin(), buildings.end(), name) != buildings.end();
    // An unknown name gets an empty kind, for which the constructor makes no pool, so `take`
    // returns null.
    return {name, isBuilding ? name : ""};
}

}  // namespace

resourceLoader::resourceLoader() {
    // Every kind gets a pool here, even an empty one, because the cache methods use the result of
    // `find` without a test.
    for (std::string_view kind : staticKinds) pools.try_emplace(std::string(kind));
    for (std::string_view kind : levelKinds) pools.try_emplace(std::string(kind));
    for (std::string_view kind : singleKinds) pools.try_emplace(std::string(kind));
}

void resourceLoader::onCreate() {
    activematrix.assign(activeMatrixSize, std::vector<Template>(activeMatrixSize));
}

int resourceLoader::TotalResourceCount(std::string_view Path) const {
    return static_cast<int>(engine().resources.loadAll(Path).size());
}

void resourceLoader::loadLevel() {
    // Folders count from 1: level 0 reads `level1/`, and its first town house is
    // `level1/townBuildings/townBuilding1`.
    const std::string folder = "level" + std::to_string(currentLevelNumber + 1) + "/";
    for (std::string_view kind : levelKinds) {
        const std::string path = folder + std::string(kind);
        const std::string entry = path + "/" + (kind == "townBuildings" ? "townBuilding" : std::string(kind));
        std::vector<Template>& templates = level[currentLevelNumber].ofFolder[kind];
        templates.assign(TotalResourceCount(path), nullptr);
        for (size_t n = 0; n < templates.size(); ++n) {
            // The folder's count sets how many numbers are tried, so a gap leaves a null slot and
            // hides the end: with files 1, 2 and 4 there are three slots, the third is null and 4
            // is not loaded.
            const std::string numbered = entry + std::to_string(n + 1);
            if (engine().resources.has(numbered)) templates[n] = engine().resources.load(numbered);
        }
    }
}

void resourceLoader::unloadLevel(int levelNumber) {
    // Takes the folder's number, so 1 clears `level[0]`. The pools keep their own lists of
    // templates, which this doesn't touch.
    level[levelNumber - 1].ofFolder.clear();
}

void resourceLoader::cacheStaticObjects() {
    auto fill = [&](std::string_view kind) {
        PiecePool& pool = pools.find(kind)->second;
        pool.fill(scene(), engine().random, pool.amount);
    };
    for (std::string_view kind : staticKinds) fill(kind);
    for (std::string_view kind : levelKinds) {
        std::vector<Template>& templates = pools.find(kind)->second.templates;
        // Without `loadLevel` this is an empty list, and it replaces what the pool had.
        templates = level[currentLevelNumber].ofFolder[kind];
        // The test on the size also keeps `resize` from adding a null template to an empty list.
        if (kind != "cityBuildings" && templates.size() > 1) templates.resize(1);  // only cities mix their houses
        fill(kind);
    }
}

void resourceLoader::cacheObjects() {
    for (std::string_view kind : singleKinds) {
        PiecePool& pool = pools.find(kind)->second;
        pool.templates = level[currentLevelNumber].ofScene[kind];
        pool.fill(scene(), engine().random, pool.amount);
    }
}

SceneObject* resourceLoader::take(std::string_view kind) {
    auto pool = pools.find(kind);
    if (pool == pools.end()) return nullptr;
    SceneObject* piece = pool->second.take();
    // Logged only when the pool exists but has no free piece; an unknown kind returns above
    // without this line.
    if (!piece) engine().log.information("nog niks gevonden");
    return piece;
}

SceneObject* resourceLoader::getBasic(int levelNumber, std::string_view caseName) {
    SceneObject* piece = take(pieceNamed(caseName).kind);
    // A negative level counts as 0, the first column of the textures.
    if (piece)
        colour(*piece, caseName, std::max(levelNumber, 0));
    else
        engine().log.information("er kan geen " + std::string(caseName) +
                                 " gevonden worden, zijn er genoeg instantiated?");
    return piece;
}

SceneObject* resourceLoader::getPart(std::string_view caseName) {
    static const std::map<std::string_view, std::string_view> kinds = {
        {"2", "kleinGebied"}, {"waterBridge", "waterBridge"}, {"ocean", "ocean"}, {"", "dirtRoadStraight"}};
    auto kind = kinds.find(caseName);
    // Nothing is coloured here, so the ground flags stay set for the next piece from `getBasic`.
    SceneObject* piece = kind == kinds.end() ? nullptr : take(kind->second);
    if (!piece)
        engine().log.information("er kan geen object gevonden worden, zijn er genoeg instantiated? " +
                                 std::string(caseName));
    return piece;
}

SurfaceTextures resourceLoader::texturesOf(int level, Ground ground) const {
    SurfaceTextures chosen;
    for (const auto& [surface, byLevel] : textures) {
        const bool isGround = surface == "landColor" || surface == "railsBottom";
        // Only these two surfaces have columns for the ground. For level 3 on sand, `landColor`
        // comes from column 9 and `Road1` from column 3. Plain ground uses the level itself, so a
        // level of 8 or more would read the columns meant for border, sand and harbour.
        const auto column = static_cast<size_t>(isGround && ground != plain ? ground : level);
        // A column past the end gives null, which the managers paint as no texture.
        chosen[surface] = column < byLevel.size() ? byLevel[column] : nullptr;
    }
    return chosen;
}

void resourceLoader::colour(SceneObject& piece, std::string_view caseName, int level) {
    const Paint paint = pieceNamed(caseName).paint;
    // Flags that a paint doesn't know are passed over: with `haven` and `beach` both set, a
    // railway becomes harbour but a river becomes sand.
    const bool knowsHarbour = paint == Paint::land || paint == Paint::rail;
    const bool knowsBorder = paint != Paint::land;
    // A piece lies on one kind of ground: the first that was asked for.
    const Ground ground = haven && knowsHarbour ? harbour : beach ? sandy : borders && knowsBorder ? border : plain;
    const SurfaceTextures usual = texturesOf(level, plain);

    // `at` throws if the textures have no `landColor`, so that surface has to be present for
    // strips and for land.
    if (paint == Paint::strip) piece.get<landColorManager>()->changeColor(usual.at("landColor"));
    if (paint == Paint::road) piece.get<roadColorManager>()->changeColor(usual);
    // For a railway over a river this comes before the rail manager, whose textures for the ground
    // then replace the plain ones on the parts that both paint.
    if (paint == Paint::longRiver || paint == Paint::railOverRiver) piece.get<riverColorManager>()->changeColor(usual);
    if (paint == Paint::land) {
        auto& land = *piece.get<landColorManager>();
        land.haven = ground == harbour;
        land.beach = ground == sandy;
        land.changeColor(texturesOf(level, ground).at("landColor"));
    } else if (paint == Paint::river) {
        auto& river = *piece.get<riverColorManager>();
        river.beach = ground == sandy;
        river.border = ground == border;
        SurfaceTextures colours = usual;
        colours["landColor"] = texturesOf(level, ground)["landColor"];  // the bed of the rails stays
        river.changeColor(colours);
    } else if (paint == Paint::rail || paint == Paint::railJunction || paint == Paint::railOverRiver) {
        auto& rail = *piece.get<trainRailColorManager>();
        // A junction or a crossing over water leaves its `haven` as it was, since harbour is not
        // considered for it.
        if (knowsHarbour) rail.haven = ground == harbour;
        rail.beach = ground == sandy;
        rail.border = ground == border;
        rail.changeColor(texturesOf(level, ground));
    } else {
        // Strips, roads, long rivers and unpainted pieces leave the flags set, so these carry over
        // to the next piece that depends on the ground.
        return;
    }
    beach = false;
    // A flag that was passed over survives: after a river `haven` still waits for the next land or
    // railway, and after land `borders` still waits.
    if (knowsHarbour) haven = false;
    if (knowsBorder) borders = false;
}

}  // namespace game
