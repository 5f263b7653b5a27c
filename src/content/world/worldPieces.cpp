/*
 * Registers the map's pieces as templates and puts together the world of a gameplay scene.
 * addWorldPieces() stores a recipe under a path for each kind, region and variant;
 * setUpModuleBuilder() later loads the same paths into the builder's pools, so the registering has
 * to come first. Both walk the rows with eachPieceRow() and name them with pathOf(), which keeps
 * the two sides in step. addWorld() then creates the builder, the grid, the land and the sea, and
 * ties them together.
 */
#include "content/world/worldPieces.h"

#include <string>

#include "content/world/buildingSets.h"
#include "content/world/pieceBuilder.h"
#include "content/world/shoreObjects.h"
#include "content/world/themes.h"
#include "online/matchGrid.h"
#include "platform/engine.h"
#include "platform/physics/land.h"
#include "platform/render/meshRenderer.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/building/moduleBuilderScript.h"

namespace content {

namespace {

// Also the number of entries that are read from a row's `amount`.
constexpr int regions = 4;

// A new source of pieces belongs in this list; registering and loading then both see it.
template <class Visit>
void eachPieceRow(Visit visit) {
    for (auto rows : {roadPieces(), streetPieces(), landPieces(), riverPieces(), railPieces(), coastPieces(),
                      harbourPieces(), borderPieces()})
        for (const PieceRow& row : rows) visit(row);
}

// Region and variant appear only where they make a difference: a kind "x" with three variants
// gives "pieces/x/region2/1", and one with a single variant that is the same everywhere just
// "pieces/x".
std::string pathOf(const PieceRow& row, int region, int variant) {
    std::string path = std::string("pieces/") + row.kind;
    if (!row.sameEverywhere) path += "/region" + std::to_string(region);
    if (row.variants > 1) path += "/" + std::to_string(variant);
    return path;
}

}  // namespace

/// Swimmers climb out on it, and the water breaks against it.
void buildShore(SceneObject& root) {
    constexpr float thickness = 0.4f, top = -0.1f;  // below what slides over the edge
    constexpr float edge = PieceBuilder::half, depth = top - PieceBuilder::bed;
    root.setTag("climbCollider");
    // The wall stands just outside the cell's +x side, along its whole length, and reaches from
    // the sea bed up to 0.1 below the ground.
    root.add<platform::BoxCollider>(vec3(thickness, depth, 2 * edge), vec3(edge + thickness / 2, top - depth / 2, 0));
    platform::Stage& stage = root.engine().stage;
    platform::showModel(root,
                        *stage.model("shore",
                                     [] {
                                         platform::ModelBuilder m;
                                         // Four strips of foam, each 2 long. Their outer sides all
                                         // lie at the edge, while the width changes between 0.26
                                         // and 0.18, which makes the inner line jagged. They float
                                         // 0.01 above the water so as not to share its plane.
                                         for (int n = 0; n < 4; ++n)
                                             m.patch(foam,
                                                     {edge - 0.13f + 0.04f * (n % 2), PieceBuilder::waterLevel + 0.01f,
                                                      2 * n - edge + 1},
                                                     {0.26f - 0.08f * (n % 2), 2});
                                         return m.build();
                                     }),
                        plainMaterial(stage));
    // This has to follow showModel(), which brings the renderer.
    root.get<platform::MeshRenderer>()->castsShadow = false;
}

void addWorldPieces(platform::Resources& resources) {
    resources.add("pieces/shore", buildShore);
    addShoreObjects(resources);
    eachPieceRow([&](const PieceRow& row) {
        // A kind that is the same everywhere is made just once, as region 3; its path leaves the
        // region out, so four rounds would register one name four times.
        for (int region = row.sameEverywhere ? regions - 1 : 0; region < regions; ++region)
            for (int variant = 0; variant < row.variants; ++variant) {
                // The recipe keeps the design alive, and all objects built from this template
                // share it.
                auto design = std::make_shared<PieceDesign>(row.draw, region, variant);
                resources.add(pathOf(row, region, variant), [design, isPlain = row.isPlain](SceneObject& root) {
                    platform::Stage& stage = root.engine().stage;
                    // Themed pieces start out in meadow colours; the builder receives the
                    // materials of all themes in setUpModuleBuilder().
                    design->show(root, isPlain ? plainMaterial(stage) : themeMaterial(stage, meadowTheme));
                });
            }
    });
}

void setUpModuleBuilder(game::moduleBuilderScript& builder) {
    platform::Engine& engine = builder.object().engine();
    eachPieceRow([&](const PieceRow& row) {
        // Every region has a pool for every kind. Where a kind is the same everywhere, the four
        // pools load the same template but can still differ in amount.
        for (int region = 0; region < regions; ++region) {
            // The pool is found by kind, so two rows of one kind would add to the same pool and
            // the later amount would count.
            game::PiecePool& pool = builder.regionBase[region][row.kind];
            pool.amount = row.amount[region];
            for (int variant = 0; variant < row.variants; ++variant)
                pool.templates.push_back(engine.resources.load(pathOf(row, region, variant)));
        }
    });
    builder.shore.templates = {engine.resources.load("pieces/shore")};
    builder.shore.amount = 40;
    // This path exists only as long as the land row differs by region and has a single variant.
    builder.landPrefab = engine.resources.load("pieces/land/region0");
    // The index in these lists is the theme's number.
    for (int theme = 0; theme < themeCount; ++theme) {
        builder.levelMainMaterial[theme] = themeMaterial(engine.stage, theme);
        builder.levelMainMaterialPark[theme] = parkMaterial(engine.stage, theme);
        builder.levelMainMaterialBorder[theme] = borderMaterial(engine.stage, theme);
        builder.levelWaterColor[theme] = waterMaterial(engine.stage, theme);
    }
    setUpShoreObjects(builder);
    setUpBuildings(builder);
}

// The land keeps a reference to the map and asks it whether a cell is dry, so the map must live as
// long as the land does. In addWorld() both are components of one object.
void addLand(SceneObject& world, const game::Grid& map) {
    world.add<platform::Land>(map.settings.gridSizeX, map.settings.gridSizeY, game::cellSize,
                              [&map](int i, int j) { return game::isDryLand(map, i, j); });
}

SceneObject& addSea(SceneObject& world) {
    // Centred on 8000, the plane reaches from -500 to 16500 along both axes.
    constexpr float side = 17000, middle = 8000;  // units; beyond the map's edges
    auto plane = [&](const char* name, int slot, float height) {
        return world.engine().stage.model(name, [=] {
            platform::ModelBuilder m(platform::ModelBuilder::Stands::onGround);
            // The box is 1 thick and starts 1 lower, so that its upper face lies exactly at
            // `height`.
            m.box(slot, {0, height - 1, 0}, {side, 1, side});
            return m.build();
        });
    };
    SceneObject& sea = world.scene().make("sea", &world);
    sea.setPosition(vec3(middle, 0, middle));
    platform::showModel(sea, *plane("sea", water, PieceBuilder::waterLevel), waterMaterial(world.engine().stage, 0));
    SceneObject& bed = world.scene().make("seabed", &sea);
    // The bed hangs under the sea without an offset, so both share one centre; the heights are
    // already in the models.
    bed.setLocal(vec3(0), platform::noRotation);
    platform::showModel(bed, *plane("seabed", seabed, PieceBuilder::bed), plainMaterial(world.engine().stage));
    for (SceneObject* part : {&sea, &bed}) part->get<platform::MeshRenderer>()->castsShadow = false;
    return sea;
}

game::Grid& addWorld(platform::Scene& scene) {
    SceneObject& workshop = scene.makeTagged("moduleBuilder");
    auto& builder = workshop.add<game::moduleBuilderScript>();
    // The builder is filled before any grid exists, so the grid is handed one that has its pools
    // and materials.
    setUpModuleBuilder(builder);

    SceneObject& world = scene.make("world");
    world.setTag("gridManager");
    // Both kinds are held as a plain Grid from here on; the lines below work for either.
    auto& grid = scene.isMatch ? world.add<game::matchGrid>() : world.add<game::Grid>();
    grid.moduleBuilder = builder;
    // An even window has no cell in its middle, and the camera looks as far to the one side as to the other.
    grid.extraPositie = game::cellSize;
    grid.regionMax = game::Region::town;  // the events lie among towns
    // Needs the finished grid, as the land takes its size from the grid's settings at once.
    addLand(world, grid);
    builder.waterPlane = addSea(world);
    return grid;
}

}  // namespace content
