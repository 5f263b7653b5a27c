/*
 * Loads the real landscape, moves the player over it cell by cell and examines the window of tiles
 * that the grid keeps around him. A test calls enter first, since drive and expectWholeWindow work
 * through the grid that it looks up. The tests then compare what lies in the scene before and
 * after a trip: the number of objects, the way roads lie, the houses, the loose things, and the
 * walls along the shore.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "content/content.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/building/mapCover.h"
#include "world/building/moduleBuilderScript.h"
#include "world/cells.h"
#include "world/gridListener.h"

using namespace game;

namespace {

/// The window of tiles in the real world, around a player who is moved by hand.
struct GridWindow : testing::Test {
    platform::Engine engine;
    // Null until enter has run.
    Grid* grid = nullptr;

    void enter(int i, int j) {
        content::addContent(engine);
        // The start cell has to be in the store before the scene is loaded, and the grid is looked
        // up only after the first frames.
        engine.store.set("cellI", i);
        engine.store.set("cellJ", j);
        engine.scene.load("landscape");
        run(3);
        grid = engine.scene.find<Grid>("gridManager");
    }
    void run(int frames) {
        for (int n = 0; n < frames; ++n) engine.frame(1.0f / 60);
    }
    void drive(int cellsX, int cellsZ) {
        // Only the sign of each distance goes into the step, and the longer one sets the number of
        // steps. So the two must be equally long or one of them 0: -45 and 45 make 45 diagonal
        // steps.
        const vec3 step(cellSize * std::clamp(cellsX, -1, 1), 0, cellSize * std::clamp(cellsZ, -1, 1));
        for (int n = std::max(std::abs(cellsX), std::abs(cellsZ)); n > 0; --n) {
            // The position is read anew for each step, because the world may have carried him to
            // its other side in the frame before.
            grid->player()->setPosition(grid->player()->position() + step);
            run(1);
        }
    }
    /// Every cell of the window has one holder with something on it, at its place.
    void expectWholeWindow() {
        // The window reaches from i - half up to, but not including, i + half. A gridSizeCar of
        // 20, say, gives a half of 10 and 20 by 20 = 400 tiles, which is 4 * half * half.
        const int i = grid->xPositieOud / cellSize, j = grid->zPositieOud / cellSize, half = grid->gridSizeCar / 2;
        std::map<std::pair<int, int>, int> cells;
        for (SceneObject* tile : tiles()) {
            ASSERT_NE(tile->child(0), nullptr);
            // Rounded, since a tile a hair below a multiple of cellSize would otherwise count for
            // the cell before.
            ++cells[{std::lround(tile->position().x / cellSize), std::lround(tile->position().z / cellSize)}];
        }
        // A hole in the window reads as 0 and two tiles on one cell as 2, so both fail.
        for (int a = i - half; a < i + half; ++a)
            for (int b = j - half; b < j + half; ++b) EXPECT_EQ((cells[{a, b}]), 1) << a << ", " << b;
        // The loop has entered each cell of the window in the map, holes included, so a larger
        // size means that a tile lies outside it.
        EXPECT_EQ(cells.size(), static_cast<size_t>(4 * half * half));
    }
    std::vector<SceneObject*> tiles() {
        std::vector<SceneObject*> found;
        for (auto* piece : engine.scene.all<Component>())
            if (SceneObject& top = piece->object().root(); top.name == "tile") found.push_back(&top);
        // A tile turns up once for each component found below it. unique drops only equal
        // neighbours, hence the sorting, which goes by address and says nothing about the place on
        // the map.
        std::sort(found.begin(), found.end());
        found.erase(std::unique(found.begin(), found.end()), found.end());
        return found;
    }
};

TEST_F(GridWindow, FollowsThePlayerAndLeavesNothingBehind) {
    enter(1530, 1120);
    expectWholeWindow();
    drive(30, 0);
    drive(0, -30);
    // A diagonal step shifts the window along both axes in one frame; the cell in the corner
    // belongs to the new row and the new column, and must still get one tile.
    drive(-45, 45);
    expectWholeWindow();

    // There and back again: by then all pools have grown as far as they must.
    drive(60, 0);
    drive(-60, 0);
    const size_t objects = engine.scene.objectCount();
    for (int n = 0; n < 3; ++n) {
        drive(60, 0);
        drive(-60, 0);
    }
    // Three more trips may add less than 3 per cent: 10000 objects must stay under 10300.
    EXPECT_LT(engine.scene.objectCount(), objects * 1.03);
}

/// Some of them are mirrored, and a piece out of the pool must forget how it lay before.
TEST_F(GridWindow, RoadsLieTheSameWayAtEveryVisit) {
    enter(1008, 432);
    const auto roads = [&] {
        std::map<std::pair<int, int>, std::pair<bool, long>> lying;  // mirrored; yaw in degrees
        for (SceneObject* tile : tiles()) {
            const auto [i, j] = cellAt(tile->position());
            const SceneObject& piece = *tile->child(0);
            // The remainder makes 359.9 and 0.2 degrees the same: the first rounds to 360 and
            // becomes 0.
            if (grid->wegMatrix(i, j)) lying[{i, j}] = {piece.isMirrored(), std::lround(piece.angles().y) % 360};
        }
        return lying;
    };
    const auto first = roads();
    // Without this, two empty maps would pass as equal.
    ASSERT_GT(first.size(), 10u);
    drive(60, 0);
    drive(-60, 0);
    EXPECT_EQ(roads(), first);
}

TEST_F(GridWindow, IsBuiltAnewWithoutKeepingTheOldPieces) {
    enter(1530, 1120);
    const size_t objects = engine.scene.objectCount();
    for (int n = 0; n < 3; ++n) {
        // Built around the cell where the window already is, so each piece of the old window has a
        // successor at the same place and the count has no reason to grow.
        grid->generateInitial(grid->xPositieOud / cellSize, grid->zPositieOud / cellSize);
        run(2);
    }
    expectWholeWindow();
    EXPECT_LT(engine.scene.objectCount(), objects * 1.03);
}

TEST_F(GridWindow, NobodyWalksAboutOnline) {
    struct Crowd : GridListener {
        int count = 0;
        void onSpawn(const TileSpawn& one) override { count += one.kind == TileSpawn::pedestrian; }
    };
    auto& crowd = engine.scene.make("crowd").add<Crowd>();
    // enter loads a scene after this, and the listener has to outlive it.
    crowd.object().keepAcrossScenes();
    enter(1008, 432);
    for (const bool isMatch : {false, true}) {
        engine.scene.isMatch = isMatch;
        // Cleared after the switch, so that only what is spawned during the drive below counts.
        crowd.count = 0;
        drive(isMatch ? -20 : 20, 0);
        // Cuts both ways: offline at least one pedestrian must appear, in a match not one.
        EXPECT_EQ(crowd.count == 0, isMatch);
    }
}

TEST_F(GridWindow, ShowsTheSameHousesOnlineFromWhereverOneComes) {
    enter(1008, 432);
    engine.scene.isMatch = true;
    auto houses = [&] {
        std::vector<Cell> cells;
        for (SceneObject* tile : tiles())
            if (tile->child(0)->hasTag(moduleBuilderScript::buildingHolder)) cells.push_back(cellAt(tile->position()));
        // tiles comes in order of address, which changes as tiles are used again; sorted by cell,
        // two lists can be compared.
        std::sort(cells.begin(), cells.end(), [](Cell a, Cell b) { return std::pair(a.i, a.j) < std::pair(b.i, b.j); });
        return cells;
    };
    // The window dates from before isMatch was set. Going away and back lays anew, under the rule
    // for matches, the cells that it leaves and enters again.
    drive(20, 0);
    drive(-20, 0);
    const std::vector<Cell> fromTheEast = houses();
    EXPECT_GT(fromTheEast.size(), 10u);
    drive(0, 20);
    drive(0, -20);
    EXPECT_EQ(houses(), fromTheEast);
}

/// Whatever is laid hangs on its cell, and comes back as new.
TEST_F(GridWindow, NothingIsLeftStandingAndHousesAreWhole) {
    enter(1008, 432);
    std::set<const platform::Material*> paints;
    int houses = 0, things = 0;
    for (int n = 0; n < 3; ++n) {
        // By turns south and north while always going on to the east, so each round brings new
        // ground.
        drive(15, n % 2 ? 15 : -15);
        int lost = 0;
        for (const auto* part : engine.scene.all<platform::MeshRenderer>()) {
            const std::string& name = part->object().root().name;
            // A piece that hangs on a cell has the tile as its root. If the root bears the piece's
            // own name, it stands loose in the scene; those resting in a pool aren't live and
            // don't count.
            lost += part->isLive() && (name.starts_with("pieces/") || name.starts_with("building modules/"));
        }
        EXPECT_EQ(lost, 0);
        for (SceneObject* tile : tiles()) {
            for (const SceneObject* thing : tile->allTagged("smallObject")) {
                ++things;
                EXPECT_LT(glm::distance(thing->position(), tile->position()), 0.1f) << thing->name;
            }
            for (const SceneObject* house : tile->allTagged(moduleBuilderScript::buildingHolder)) {
                // Below 0, so that a first block at height 0 passes. Each next one must stand
                // higher, which takes the children in order from the ground up.
                float foot = -1;
                int blocks = 0;
                for (const SceneObject* block : house->children()) {
                    if (!block->name.starts_with("building modules/")) continue;
                    EXPECT_GT(block->position().y, foot) << "one storey in the other";
                    foot = block->position().y;
                    ++blocks;
                    for (const auto* wall : block->allInChildren<platform::MeshRenderer>())
                        if (wall->object().hasTag("colorObject")) paints.insert(wall->sharedMaterial().get());
                }
                EXPECT_GT(blocks, 0);
                ++houses;
            }
        }
    }
    // These totals show that the loops above had something to look at. A house that is still in
    // the window in a later round counts again.
    EXPECT_GT(houses, 5);
    EXPECT_GT(things, 20);
    EXPECT_GT(paints.size(), 1u);
}

/// The ground is a plane, so the shore needs walls, or he who swims gets under the land.
TEST_F(GridWindow, TheShoreStopsWhoeverSwims) {
    enter(1530, 1120);
    // Of the 64 cells around, more than 8 must be beach and more than 4 river, so that the place
    // has both a shore to stop at and water that runs on.
    const auto isShore = [&](int i, int j) {
        int beaches = 0, rivers = 0;
        for (int a = i - 4; a < i + 4; ++a)
            for (int b = j - 4; b < j + 4; ++b) {
                beaches += grid->gebied(a, b) == Area::beach;
                rivers += grid->riverMatrix(a, b);
            }
        return beaches > 8 && rivers > 4;
    };
    // Cell{} stands for not found yet; the scan starts at 100, so no real find can equal it. Both
    // loops test it, to stop at the first one.
    Cell shore{};
    for (int i = 100; i < 1900 && shore == Cell{}; ++i)
        for (int j = 100; j < 1900 && shore == Cell{}; ++j)
            if (grid->gebied(i, j) == Area::beach && isShore(i, j)) shore = {i, j};
    ASSERT_FALSE(shore == Cell{});
    grid->player()->setPosition(middleOf(shore));
    run(5);
    int walls = 0, open = 0;
    for (int i = shore.i - 4; i < shore.i + 4; ++i)
        for (int j = shore.j - 4; j < shore.j + 4; ++j) {
            if (isDryLand(*grid, i, j)) continue;
            for (const Cell way : {Cell{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
                const Cell next{i + way.i, j + way.j};
                // Dry land that is also river must let the swimmer through. So a ray towards plain
                // land has to hit, while one towards open water or such a crossing must not.
                const bool isLand = isDryLand(*grid, next.i, next.j), isBridge = grid->riverMatrix(next.i, next.j);
                const auto hit = engine.physics.raycast(middleOf({i, j}, -0.9f), vec3(way.i, 0, way.j), 5);
                EXPECT_EQ(bool(hit), isLand && !isBridge) << i << ", " << j << " towards " << next.i << ", " << next.j;
                // Both totals are needed: with walls everywhere, or nowhere, one half of the rule
                // would go untested.
                ++(hit ? walls : open);
            }
        }
    EXPECT_GT(walls, 5);
    EXPECT_GT(open, 5);
    const auto covers = engine.scene.all<mapCover>();
    EXPECT_GT(covers.size(), 5u);
    for (const mapCover* cover : covers) {
        // The difference is the cover's own x axis in the world. It must stay (1, 0, 0), so a
        // cover may not be turned or mirrored with its cell, or its pattern would break off at the
        // edge.
        EXPECT_LT(glm::distance(cover->object().toWorld({1, 0, 0}) - cover->object().position(), vec3(1, 0, 0)), 0.01f)
            << "sand and rocks don't go on from cell to cell";
    }
}

TEST_F(GridWindow, GoesOnBeyondTheEdgeOfTheMap) {
    enter(20, 900);
    // From column 20, fifteen steps west would end at 5. He must turn up beyond column 1900
    // instead, with a whole window around him there.
    drive(-15, 0);
    EXPECT_GT(grid->player()->position().x, 1900 * cellSize);
    expectWholeWindow();
}

}  // namespace
