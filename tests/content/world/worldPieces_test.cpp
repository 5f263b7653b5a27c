#include "content/world/worldPieces.h"

#include <gtest/gtest.h>

#include <map>

#include "content/content.h"
#include "platform/engine.h"
#include "world/building/dryLand.h"
#include "world/building/moduleBuilderScript.h"
#include "world/building/pieceTable.h"
#include "world/generation/tilePicker.h"
#include "world/generation/worldGenerator.h"

using namespace game;

namespace {

WorldMap makeMap(int seed) {
    platform::Random random;
    platform::Log log;
    WorldSettings settings;
    settings.uniqueLevelNumber = seed;
    return WorldGenerator(settings, random, log).generate();
}

class WorldPieces : public testing::Test {
protected:
    WorldPieces() {
        content::addContent(engine);
        builder = engine.scene.make("moduleBuilder").add<moduleBuilderScript>();
        content::setUpModuleBuilder(*builder);
    }

    /// The first variant of a piece; none when nothing of that name can be laid.
    SceneObject* pieceOf(const std::string& name, int region) {
        const PieceName* row = findPieceName(name);
        if (!row) return nullptr;
        SceneObject*& piece = pieces_[{row->kind, region}];
        const PiecePool& pool = builder->regionBase[region][std::string(row->kind)];
        if (!piece && !pool.templates.empty()) piece = engine.scene.spawn(pool.templates[0]);
        return piece;
    }

    platform::Engine engine;
    Ref<moduleBuilderScript> builder;

private:
    std::map<std::pair<std::string_view, int>, SceneObject*> pieces_;
};

/// A piece that lets bodies fall into water must lie where the land does not carry, and the reverse.
TEST_F(WorldPieces, LieOnLandOrWaterAsTheMapHasIt) {
    for (int seed : {334867}) {
        WorldMap map = makeMap(seed);
        std::map<std::string, int> wrong;
        for (int i = 0; i < map.gridSizeX; ++i)
            for (int j = 0; j < map.gridSizeY; ++j) {
                Tile tile = pickTile(map, i, j, {}, engine.tileRandom);
                if (tile.source != Tile::global) continue;
                SceneObject* piece = pieceOf(tile.name, tile.region);
                ASSERT_TRUE(piece) << tile.name << " in region " << tile.region;
                bool isWater = piece->findTagged("water") != nullptr;
                if (isWater == isDryLand(map, i, j) && wrong[tile.name]++ == 0)
                    ADD_FAILURE() << tile.name << " at " << i << ", " << j << " of world " << seed;
            }
        for (auto& [name, count] : wrong) EXPECT_EQ(count, 0) << name;
    }
}

}  // namespace
