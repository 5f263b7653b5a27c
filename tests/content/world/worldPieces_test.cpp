/*
 * Tests the pieces that a world is laid with, against the generated map and against each other.
 * makeMap and pickTile say which piece belongs in a cell, and pieceOf turns that name and region
 * into a spawned object that is kept for the next cell. Edges measures the visible meshes of such
 * pieces along their borders, whereas the deck test lets a box fall onto the colliders. Faults in
 * whole maps are counted by name, so one bad piece does not fill the output.
 */
#include "content/world/worldPieces.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "content/content.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "world/building/dryLand.h"
#include "world/building/mapCover.h"
#include "world/building/moduleBuilderScript.h"
#include "world/building/pieceTable.h"
#include "world/generation/tilePicker.h"
#include "world/generation/worldGenerator.h"

using namespace game;

namespace {

// Settings, random and log are local, so no state passes from one map to the next.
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
        // A reference into the map, so the spawn below fills the entry itself. Names of the same
        // kind share one object in a region, and whoever turns or moves it does so for all of
        // them. With an empty pool the entry stays null.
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
                // Only global tiles are looked up in the builder's pools.
                if (tile.source != Tile::global) continue;
                if (map.gebied(i, j) == Area::yachtHarbour) continue;  // the same planks lie along the shore
                SceneObject* piece = pieceOf(tile.name, tile.region);
                ASSERT_TRUE(piece) << tile.name << " in region " << tile.region;
                bool isWater = piece->findTagged("water") != nullptr;
                // Equal values are a contradiction: water on dry land, or a piece without water
                // where the land does not carry. The counter rises only then, and the place is
                // printed for the first fault of each name.
                if (isWater == isDryLand(map, i, j) && wrong[tile.name]++ == 0)
                    ADD_FAILURE() << tile.name << " at " << i << ", " << j << " of world " << seed;
            }
        // Only names with a fault have an entry, so this line tells how often each one went wrong.
        for (auto& [name, count] : wrong) EXPECT_EQ(count, 0) << name;
    }
}

/// Heights of the ground along the edges of the pieces, as they stand turned and mirrored on the map.
class Edges {
public:
    static constexpr int samples = 8;
    static constexpr float tall = 100;  ///< under rocks, walls and railings
    using Edge = std::array<float, samples>;

    // The ordering makes this usable as a key of known_. Pieces compare by address, so they must
    // stay alive as long as the measured edges are used.
    struct Laid {
        SceneObject* piece;
        int rotation, scale;
        auto operator<=>(const Laid&) const = default;
    };
    // The order carries meaning: values up to west are edges across x, and the side opposite to
    // west or south is the value just before it.
    enum Side { east, west, north, south };

    const Edge& of(const Laid& laid, Side side) {
        // The entry is made at once, and isNew tells whether it still has to be measured. Entries
        // of a std::map stay where they are when others are added, so a caller can hold two edges
        // at a time.
        auto [entry, isNew] = known_.try_emplace({laid, side});
        if (!isNew) return entry->second;
        // The object is shared, and each new combination turns it again; its heights are therefore
        // read right here. A scale of -1 mirrors it in x.
        laid.piece->setLocal(vec3(0), platform::yawRotation(static_cast<float>(laid.rotation)), vec3(laid.scale, 1, 1));
        for (int n = 0; n < samples; ++n) {
            // along goes from -3.6 to 3.6 in seven steps of about 1.03, which keeps clear of the
            // corners.
            const float along = -3.6f + n * 7.2f / (samples - 1), out = side == west || side == south ? -3.97f : 3.97f;
            entry->second[n] = heightAt(*laid.piece, side <= west ? vec2(out, along) : vec2(along, out));
        }
        return entry->second;
    }

private:
    static float heightAt(SceneObject& piece, vec2 at) {
        // A point that no triangle covers counts as water at -1.2. Whatever ends up higher than
        // 0.3 is returned as tall, and the comparison leaves it out.
        constexpr float water = -1.2f, low = 0.3f;
        float found = water;
        for (auto* renderer : piece.allInChildren<platform::MeshRenderer>()) {
            if (renderer->object().hasTag("hek") || renderer->object().hasTag("vlonder")) continue;
            if (renderer->get<mapCover>()) continue;  // fits itself to what lies beside it
            const platform::Mesh& mesh = *renderer->mesh;
            for (size_t n = 0; n < mesh.indices.size(); n += 3) {
                vec3 p[3];
                for (int k = 0; k < 3; ++k)
                    p[k] = renderer->object().toWorld(mesh.vertices[mesh.indices[n + k]].position);
                // Twice the signed area as seen from above. Dividing by whole cancels the sign, so
                // both windings work, and upright triangles fall out because whole is nearly 0.
                auto area = [](vec2 a, vec2 b, vec2 c) {
                    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
                };
                const vec2 a(p[0].x, p[0].z), b(p[1].x, p[1].z), c(p[2].x, p[2].z);
                const float whole = area(a, b, c), u = area(b, c, at) / whole, v = area(c, a, at) / whole;
                if (std::abs(whole) < 1e-5f || u < 0 || v < 0 || u + v > 1) continue;
                // Blends the heights of the three corners at this point; where several triangles
                // lie over each other the highest counts.
                found = std::max(found, u * p[0].y + v * p[1].y + (1 - u - v) * p[2].y);
            }
        }
        return found > low ? tall : found;
    }

    std::map<std::pair<Laid, int>, Edge> known_;
};

/// Whatever two pieces of land come to lie side by side, a wheel rolls over their border without a step; and the banks
/// of a river go on from piece to piece.
TEST_F(WorldPieces, MeetWithoutAStep) {
    constexpr int worlds = 2;
    constexpr float step = 0.1f;  // a kerb
    auto isRiver = [](std::string_view name) { return name.starts_with("water") || name.starts_with("borderWater"); };
    Edges edges;
    std::map<std::string, int> steps;
    for (int seed = 1; seed <= worlds; ++seed) {
        WorldMap map = makeMap(seed);
        struct Cell {
            Edges::Laid laid{};
            std::string name;
            enum { land, river, other } kind = land;
        };
        // One column is enough: when cell j is handled, entry j still holds the neighbour to the
        // west and entry j - 1 already the one to the south. Entries never filled have an empty
        // name and are skipped, as along the first row and column.
        std::vector<Cell> column(map.gridSizeY);  // the last one, as far as the present one has not replaced it
        const int margin = WorldMap::generationWindow;
        for (int i = margin; i < map.gridSizeX - margin; ++i)
            for (int j = margin; j < map.gridSizeY - margin; ++j) {
                Tile tile = pickTile(map, i, j, {}, engine.tileRandom);
                // Cells with a tile from another source are measured as the "fill" of their
                // region, so their neighbours still have something to meet.
                if (tile.source != Tile::global) tile.name = "fill", tile.region = map.region(i, j);
                // The rotation is brought to 0 or more, so that -90 and 270 share one measured
                // edge.
                Cell here{{pieceOf(tile.name, tile.region), (tile.rotation + 360) % 360, tile.scale},
                          tile.name,
                          map.gebied(i, j) == Area::yachtHarbour       ? Cell::other
                          : tile.name == "rock"                        ? Cell::other  // crags, drawn by chance
                          : isDryLand(map, i, j)                       ? Cell::land
                          : isRiver(tile.name) && !map.wegMatrix(i, j) ? Cell::river
                                                                       : Cell::other};
                for (Edges::Side side : {Edges::west, Edges::south}) {
                    const Cell& other = column[side == Edges::west ? j : j - 1];
                    if (other.name.empty() || other.kind != here.kind || here.kind == Cell::other) continue;
                    // side - 1 gives the facing edge, for instance the neighbour's east for our
                    // west. Both are sampled in the same direction, so equal n means the same spot
                    // on the border.
                    const auto &a = edges.of(here.laid, side), &b = edges.of(other.laid, Edges::Side(side - 1));
                    for (int n = 0; n < Edges::samples; ++n)
                        if (a[n] != Edges::tall && b[n] != Edges::tall && std::abs(a[n] - b[n]) > step) {
                            // The names are put in order, so that a pair has one counter whichever
                            // comes first. The break counts a border once, however many samples
                            // differ.
                            ++steps[std::min(here.name, other.name) + " beside " + std::max(here.name, other.name)];
                            break;
                        }
                }
                column[j] = std::move(here);
            }
    }
    for (const auto& [where, count] : steps) EXPECT_EQ(count, 0) << where;
}

TEST_F(WorldPieces, ARailingStandsOnlyAtJunctionsByTheWater) {
    // The third round would show a junction that is used again and keeps its railing hidden.
    for (bool isNearWater : {true, false, true}) {
        SceneObject* junction = builder->getGlobalItem(0, Region::town, "roadTSplit", isNearWater, 10, 10);
        EXPECT_EQ(junction->findNamed("railing")->isActive(), isNearWater);
        junction->setActive(false);
    }
}

/// Over water there is no land to rest on: decks, jetties and ramps carry by themselves, and between them one falls in.
TEST_F(WorldPieces, DecksCarryOverWater) {
    struct Drop {
        const char* piece;
        vec2 at;       // x and z on the piece
        float height;  // where it comes to rest
    };
    // Both a mark in the table and a limit: these drops must end below -1, the others within 0.12
    // of their height.
    constexpr float fallsIn = -1;
    const Drop drops[] = {
        {"trainBridge", {0, 2}, 0},
        {"trainBridge", {3.4f, 2}, fallsIn},
        {"borderTrainBridge", {0, 2}, 0},
        {"yHavenStraight", {-3, 0}, 0},
        {"yHavenStraight", {0, 3.3f}, fallsIn},
        {"yHavenCornerOutside", {0, -3}, 0},
        {"yHavenCornerInside", {0, 3}, 0},
        {"waterStraightVlonder", {2, 1}, 0},
        {"waterStraight", {-2, 0}, fallsIn},
        {"waterStraightVlonderJump", {0.6f, 0}, 0.9f},
        {"sidewalkBridge", {0, -2}, 0},
        {"sidewalkBridge", {-2, 3.4f}, fallsIn},
    };
    float x = 0;
    for (const Drop& drop : drops) {
        const std::string kind(findPieceName(drop.piece)->kind);
        SceneObject* piece = engine.scene.spawn(builder->regionBase[1][kind].templates[0], vec3(x, 0, 0));
        ASSERT_TRUE(piece) << drop.piece;
        SceneObject& thing = engine.scene.make("thing");
        thing.setPosition(vec3(x + drop.at.x, 1.5f, drop.at.y));
        constexpr float size = 0.4f;
        thing.add<platform::BoxCollider>(vec3(size));
        // Free to move only up and down, without turning, so the box tests exactly this spot and
        // cannot slide or tip off an edge.
        thing.add<platform::RigidBody>(20.0f).setFreedom(vec3(0, 1, 0), vec3(0));
        for (int n = 0; n < 90; ++n) engine.frame(1.0f / 60);
        // The position is the middle of the box: resting on a deck at 0 it stands at 0.2.
        const float height = thing.position().y - size / 2;
        if (drop.height == fallsIn)
            EXPECT_LT(height, fallsIn) << drop.piece;
        else
            EXPECT_NEAR(height, drop.height, 0.12f) << drop.piece;
        // Earlier pieces stay in the scene, so the next one is laid 20 units further on.
        x += 20;
    }
}

}  // namespace
