/*
 * Builds a small scene of car, traffic, manager and grid, runs one frame and checks what the grid
 * did at its start. The store belongs to the engine, so two scenes in one engine count as a first
 * and a later run.
 */
#include "world/Grid.h"

#include <gtest/gtest.h>

#include "platform/render/meshRenderer.h"
#include "run/gameManager.h"
#include "traffic/trafficManager.h"
#include "vehicles/drivingInput.h"

using namespace game;

namespace {

/// A scene with a car and the world's grid, as far as the start needs it.
struct SmallScene {
    Engine& engine;
    SceneObject* car;
    Grid* grid;
    trafficManager* traffic;

    explicit SmallScene(Engine& engine, bool useRandom = true) : engine(engine) {
        // Lives until the constructor ends, so the grid's fields are filled in before it closes.
        Scene::Birth birth(engine.scene);
        car = &engine.scene.make("car");
        car->add<drivingInput>();
        traffic = &engine.scene.make("traffic").add<trafficManager>();
        auto& manager = engine.scene.make("manager").add<gameManager>();
        grid = &engine.scene.make("grid").add<Grid>();
        grid->gameManager = manager;
        grid->playerStart = car;
        grid->useRandom = useRandom;
        grid->settings.uniqueLevelNumber = 5;
    }
};

}  // namespace

TEST(Grid, TheFirstRunHasTheSameWorldForEverybodyAndTheNextAnother) {
    Engine engine;
    SmallScene first(engine);
    engine.frame(0.02f);
    EXPECT_EQ(first.grid->settings.uniqueLevelNumber, 334867);
    EXPECT_EQ(engine.store.getInt("firstMap"), 1);
    // The store now holds firstMap, so this grid must pick another number than the fixed one.
    SmallScene second(engine);
    engine.frame(0.02f);
    EXPECT_NE(second.grid->settings.uniqueLevelNumber, 334867);
}

TEST(Grid, PutsThePlayerOnARoadAndHandsTheMissionsOver) {
    Engine engine;
    // With useRandom off, the level number stays at 5 and firstMap is not written.
    SmallScene run(engine, false);
    engine.store.set("battery", 1);
    SceneObject& plane = engine.scene.make("plane");
    plane.add<platform::MeshRenderer>();
    run.grid->mapObject = plane;
    engine.frame(0.02f);
    EXPECT_EQ(run.grid->settings.uniqueLevelNumber, 5);
    EXPECT_FALSE(engine.store.has("firstMap"));
    auto* driving = run.car->get<drivingInput>();
    EXPECT_TRUE(run.grid->wegMatrix(driving->xPos, driving->yPos));
    // Cells are 8 apart, so cell 100 would put the car at 800.
    EXPECT_EQ(run.car->position(), vec3(driving->xPos * 8, 0.668f, driving->yPos * 8));
    EXPECT_EQ(run.traffic->specialGebiedID, run.grid->specialArray);
    EXPECT_NE(run.traffic->gebiedID[0], run.traffic->gebiedID[1]);
    EXPECT_EQ(run.grid->mapTexture->image().width, 2000);
    EXPECT_FALSE(run.grid->globeTexture);
    EXPECT_EQ(plane.get<platform::MeshRenderer>()->look().texture, run.grid->mapTexture);
    // This is the middle of 4000 by 2000 cells counted from 0: 3999 * 8 / 2 and 1999 * 8 / 2.
    EXPECT_EQ(plane.position(), vec3(15996, 0, 7996));
    EXPECT_EQ(plane.localScale(), vec3(3200, 1, 1600));
}
