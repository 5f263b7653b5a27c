// Map pieces: looking one up by name, colouring it by level theme and putting small objects on it.

#include "platform/render/meshRenderer.h"
#include "world/Grid.h"
#include "world/building/groundCover.h"
#include "world/building/moduleBuilderScript.h"
#include "world/building/pieceTable.h"
#include "world/building/setupRailing.h"

namespace game {

// Finds the row for the name, takes a copy from the pool of that row's kind in the region, then
// cleans, paints and dresses it. Ground cover comes last because it depends on what dressing put
// there.
SceneObject* moduleBuilderScript::getGlobalItem(int continentNumber, int regioNumber, std::string_view caseName,
                                                bool hasHeli, int posX, int posZ) {
    const PieceName* name = findPieceName(caseName);
    if (!name) {
        engine().log.information("no code to get " + std::string(caseName) + " yet");
        return nullptr;
    }
    // Several names may share a kind: "fill" and "perronMain" both take from "land", and only
    // their dressing differs.
    PiecePool& pool = regionBase[regioNumber][std::string(name->kind)];
    SceneObject* piece = allowExtraInstantiate ? pool.takeOrGrow(scene(), engine().tileRandom) : pool.take();
    // Online every player, at every visit, must find the same things on a cell, whether or not a pool had to grow.
    if (scene().isMatch) engine().tileRandom.reseed(static_cast<uint64_t>(posX) * posZ);
    if (!piece) return nullptr;

    // A copy from the pool may still carry what it was dressed with last time. This has to come
    // before dress, or it would take the new objects off again.
    if (name->isDressed) cleanSmallObject(*piece);
    paint(*piece, name->coat, continentNumber);
    dress(*piece, caseName, regioNumber, hasHeli);
    if (auto* cover = piece->get<groundCover>()) {
        const bool isGround = caseName == "fill" || caseName == "fillB" || caseName == "grass";
        const auto* map = find<Grid>("gridManager");
        // The ocean has no theme of its own and borrows the active one.
        groundCover::Place place{continentNumber == oceanLevel ? activeLevel : continentNumber, posX, posZ};
        place.isOpen = (isGround || caseName == "sideWalkStraight") && !hasHeli && !piece->findTagged("smallObject");
        if (isGround && !hasHeli && map)
            for (Cell way : {Cell{-1, 0}, Cell{0, 1}, Cell{1, 0}, Cell{0, -1}})
                if (map->wegMatrix(posX + way.i, posZ + way.j)) place.road = way;
        cover->lay(place);
    }
    return piece;
}

// This pool does not grow: once its copies are all in use, the caller gets none.
SceneObject* moduleBuilderScript::getGebiedItem(std::string_view caseName) {
    auto pool = areaPieces_.find(caseName);
    return pool == areaPieces_.end() ? nullptr : pool->second.take();
}

void moduleBuilderScript::paint(SceneObject& piece, Coat coat, int continentNumber) {
    if (coat == Coat::none) return;
    bool isOcean = continentNumber == oceanLevel;
    // Parks and ocean follow the theme the player is in, other pieces the theme of their own cell.
    int theme = coat == Coat::park || isOcean ? activeLevel : continentNumber;
    const auto& material = (coat == Coat::park     ? levelMainMaterialPark
                            : coat == Coat::border ? levelMainMaterialBorder
                                                   : levelMainMaterial)[theme];
    for (auto* renderer : piece.allInChildren<platform::MeshRenderer>()) {
        const SceneObject& part = renderer->object();
        // Ground and boardwalk paint everything except one tagged kind of part. A border works the
        // other way round and paints only parts tagged "levelColor".
        const bool keepsItsOwn = (coat == Coat::ground && part.hasTag("hek")) ||
                                 (coat == Coat::boardwalk && part.hasTag("vlonder")) ||
                                 (coat == Coat::border && !part.hasTag("levelColor"));
        if (!keepsItsOwn) renderer->setSharedMaterial(material);
    }
}

// Goes through the whole table, since a piece may have several rows. Draws follow the order of the
// rows, so moving a row changes what a seed gives.
void moduleBuilderScript::dress(SceneObject& piece, std::string_view caseName, int regioNumber, bool hasHeli) {
    constexpr float onlineShare = 0.3f;  // of the chances that shrink online
    platform::Random& random = engine().tileRandom;
    for (const Dressing& row : allDressings()) {
        if (row.piece != caseName) continue;
        if (row.chance != Dressing::Chance::always) {
            float chance =
                row.percent * (scene().isMatch && row.chance == Dressing::Chance::fewer ? onlineShare : 1.0f);
            // Draws run from 0 to 99, so a chance of 20 passes on 0 to 19. The draw comes before
            // the region test, so a row barred by its region still uses up a number.
            if (chance <= random.range(0, 100)) continue;
        }
        if ((row.keepsOffHelicopters && hasHeli) || regioNumber < row.fromRegion || regioNumber > row.toRegion)
            continue;
        std::string_view object = row.object;
        // An empty name stands for one of two sidewalk sets, with even odds.
        if (object.empty()) object = random.range(0, 100) <= 49 ? "stoep" : "stoepVB";
        addSmallObject(piece, regioNumber, object);
    }
    if (caseName == "iHavenContainer") stapelContainers(piece, 0, caseName);
    if (caseName == "roadTSplit")  // there the flag tells of water near by
        if (auto* railing = piece.getInChildren<setupRailing>()) railing->enableRailing(hasHeli);
}

// --- small objects

SceneObject* moduleBuilderScript::getObjectFromList(int r, std::string_view type) {
    // The theme's own objects come first and start from a random place for variety. The station
    // and scene objects are handed out in pool order.
    if (auto pool = vegRegion[r].find(type); pool != vegRegion[r].end())
        return pool->second.takeAny(engine().tileRandom);
    if (type == "perronBuilding") return trainStation_.take();
    if (auto pool = ownItems.find(type); pool != ownItems.end()) return pool->second.take();
    engine().log.information("this type does not exist");
    return nullptr;
}

void moduleBuilderScript::addSmallObject(SceneObject& parentObject, int region, std::string_view type) {
    SceneObject* object = getObjectFromList(region, type);
    if (!object) return;
    object->setParent(&parentObject, false);
    // The object's own scale is passed along so that it keeps its size under the new parent.
    object->setLocal(vec3(0), platform::noRotation, object->localScale());
}

// First decides which of the 4 by 2 by 2 places are full, then puts containers there row by row. A
// place stays empty when the pool has run out.
void moduleBuilderScript::stapelContainers(SceneObject& parentObject, int region, std::string_view type) {
    constexpr int rows = 4, columns = 2, levels = 2, occupied = 79;
    platform::Random& random = engine().tileRandom;
    bool isFull[rows][columns][levels] = {};
    for (auto& row : isFull)
        for (auto& column : row) {
            column[0] = random.range(0, 100) <= occupied;
            // An upper container needs one below it. Draws of 0 to 79 count as full, so a lower
            // place is full in 80 of 100 cases and an upper one in 64.
            column[1] = column[0] && random.range(0, 100) <= occupied;
        }
    for (int row = 0; row < rows; ++row) {
        bool isLong = false;  // one that lies across both columns
        for (int slot = 0; slot < columns * levels; ++slot) {
            // Slots 0 and 1 are the lower and upper place of the first column, 2 and 3 those of
            // the second.
            int column = slot / levels, storey = slot % levels;
            // A long container fills the lower places of both columns, so slots 1 and 2 are
            // skipped and only slot 3 may still be put on top.
            if (!isFull[row][column][storey] || (isLong && slot < columns * levels - 1)) continue;
            SceneObject* container = getObjectFromList(region, type);
            if (!container) continue;
            auto* renderer = container->getInChildren<platform::MeshRenderer>();
            if (renderer && !containerMaterials.empty())
                renderer->setSharedMaterial(
                    containerMaterials[random.range(0, static_cast<int>(containerMaterials.size()))]);
            container->setParent(&parentObject, false);
            // Rows lie at -3, -1, 1 and 3.
            float z = 2.0f * row - 3;
            isLong = isLong || (slot == 0 && random.range(0, 100) <= 49);
            // The long one is stretched to double length and centred between the columns, which
            // otherwise lie at -2 and 2.
            if (isLong && slot == 0)
                container->setLocal(vec3(0, 0, z), platform::noRotation, vec3(2, 1, 1));
            else
                container->setLocal(vec3(4.0f * column - 2, 1.9f * storey, z), platform::noRotation);
        }
    }
}

// Switching an object off is what frees it, as its pool goes by the active state alone. Yachts
// have their own tag and are gathered separately.
void moduleBuilderScript::cleanSmallObject(SceneObject& objectToClean) {
    std::vector<SceneObject*> dressed = objectToClean.allTagged("smallObject");
    for (SceneObject* yacht : objectToClean.allTagged("yacht")) dressed.push_back(yacht);
    for (SceneObject* object : dressed) {
        object->setParent(nullptr);
        object->setRotation(platform::noRotation);
        object->setActive(false);
    }
}

}  // namespace game
