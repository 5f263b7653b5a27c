#include "content/world/worldPieces.h"

#include <string>

#include "content/models/palette.h"
#include "content/world/buildingSets.h"
#include "content/world/pieceBuilder.h"
#include "content/world/shoreObjects.h"
#include "content/world/themes.h"
#include "platform/engine.h"
#include "platform/physics/land.h"
#include "platform/render/meshRenderer.h"
#include "world/building/dryLand.h"
#include "world/building/moduleBuilderScript.h"
#include "world/generation/Grid.h"

namespace content {

namespace {

constexpr int regions = 4;

template <class Visit>
void eachPieceRow(Visit visit) {
    for (auto rows : {roadPieces(), streetPieces(), landPieces(), riverPieces(), railPieces(), coastPieces(),
                      harbourPieces(), borderPieces()})
        for (const PieceRow& row : rows) visit(row);
}

std::string pathOf(const PieceRow& row, int region, int variant) {
    std::string path = std::string("pieces/") + row.kind;
    if (!row.sameEverywhere) path += "/region" + std::to_string(region);
    if (row.variants > 1) path += "/" + std::to_string(variant);
    return path;
}

}  // namespace

void addWorldPieces(platform::Resources& resources) {
    addShoreObjects(resources);
    eachPieceRow([&](const PieceRow& row) {
        for (int region = row.sameEverywhere ? regions - 1 : 0; region < regions; ++region)
            for (int variant = 0; variant < row.variants; ++variant) {
                auto design = std::make_shared<PieceDesign>(row.draw, region, variant);
                resources.add(pathOf(row, region, variant), [design, isPlain = row.isPlain](SceneObject& root) {
                    platform::Stage& stage = root.engine().stage;
                    design->show(root, isPlain ? plainMaterial(stage) : themeMaterial(stage, meadowTheme));
                });
            }
    });
}

void setUpModuleBuilder(game::moduleBuilderScript& builder) {
    platform::Engine& engine = builder.object().engine();
    eachPieceRow([&](const PieceRow& row) {
        for (int region = 0; region < regions; ++region) {
            game::PiecePool& pool = builder.regionBase[region][row.kind];
            pool.amount = row.amount[region];
            for (int variant = 0; variant < row.variants; ++variant)
                pool.templates.push_back(engine.resources.load(pathOf(row, region, variant)));
        }
    });
    builder.landPrefab = engine.resources.load("pieces/land/region0");
    for (int theme = 0; theme < themeCount; ++theme) {
        builder.levelMainMaterial[theme] = themeMaterial(engine.stage, theme);
        builder.levelMainMaterialPark[theme] = parkMaterial(engine.stage, theme);
        builder.levelMainMaterialBorder[theme] = borderMaterial(engine.stage, theme);
        builder.levelWaterColor[theme] = waterMaterial(engine.stage, theme);
    }
    setUpShoreObjects(builder);
    setUpBuildings(builder);
}

void addLand(SceneObject& world, const game::Grid& map) {
    world.add<platform::Land>(map.settings.gridSizeX, map.settings.gridSizeY, game::cellSize,
                              [&map](int i, int j) { return game::isDryLand(map, i, j); });
}

SceneObject& addSea(SceneObject& world) {
    constexpr float side = 17000, middle = 8000;  // units; beyond the map's edges
    auto plane = [&](const char* name, int slot, float height) {
        return world.engine().stage.model(name, [=] {
            platform::ModelBuilder m(platform::ModelBuilder::Stands::onGround);
            m.box(slot, {0, height - 1, 0}, {side, 1, side});
            return m.build();
        });
    };
    SceneObject& sea = world.scene().make("sea", &world);
    sea.setPosition(vec3(middle, 0, middle));
    platform::showModel(sea, *plane("sea", water, PieceBuilder::waterLevel), waterMaterial(world.engine().stage, 0));
    SceneObject& bed = world.scene().make("seabed", &sea);
    bed.setLocal(vec3(0), platform::noRotation);
    platform::showModel(bed, *plane("seabed", seabed, PieceBuilder::bed), plainMaterial(world.engine().stage));
    for (SceneObject* part : {&sea, &bed}) part->get<platform::MeshRenderer>()->castsShadow = false;
    return sea;
}

game::Grid& addWorld(platform::Scene& scene) {
    SceneObject& workshop = scene.make("moduleBuilder");
    workshop.setTag("moduleBuilder");
    auto& builder = workshop.add<game::moduleBuilderScript>();
    setUpModuleBuilder(builder);

    SceneObject& world = scene.make("world");
    world.setTag("gridManager");
    auto& grid = world.add<game::Grid>();
    grid.moduleBuilder = builder;
    addLand(world, grid);
    builder.waterPlane = addSea(world);
    return grid;
}

}  // namespace content
