/*
 * Times steps of 0.02 s in a small test town that is put together by hand instead of loaded as a
 * scene. The game manager, the player and a camera are made first, then the cars are spawned in
 * two rows along z, and the loop runs the engine's frames. The arguments set the number of cars
 * and whether one of them is switched off and on before each step.
 */
#include <benchmark/benchmark.h>

#include "content/content.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "run/gameManager.h"
#include "testTown.h"
#include "traffic/driveTrafficCar.h"

using namespace game;

/// A step of the whole game with cars that drive near the player.
static void drivingCars(benchmark::State& state) {
    platform::Engine engine;
    content::addContent(engine);
    applyLayers(engine.physics);
    engine.scene.makeTagged("land").add<platform::Land>(120, 120, 8.0f, [](int, int) { return true; });
    engine.scene.makeTagged("gridManager").add<TestTown>();
    auto& manager = engine.scene.makeTagged("gameManager").add<gameManager>();
    manager.carPlayer = engine.scene.make("player");
    manager.carPlayer->setPosition({384, 0, 430});
    manager.isGameStarted = true;
    SceneObject& eye = engine.scene.make("eye");  // what it sees stays awake
    eye.setPose({384, 300, 430}, platform::rotationOf(90, 0));
    eye.add<platform::Camera>();
    engine.frame(0.02f);
    std::vector<Ref<SceneObject>> cars;
    for (int n = 0; n < state.range(0); ++n) {
        // Car 0 stands at x = 386 - 4 = 382 and car 1 at 386, both at z = 404; car 19 is at z =
        // 404 + 9 * 11 = 503. The cell is i = 384 / 8 = 48 for both rows, and j = 50 for z = 404,
        // which gives the target (384, 0, 400).
        const float x = 384 + (n % 2 ? 2 : -2), z = 404 + n / 2 * 11;  // two abreast, and never far from the player
        const int i = 48, j = static_cast<int>(z / 8);
        const std::string path = "building modules/level1/traffic/cat1/" + std::to_string(n % 8);
        cars.emplace_back(engine.scene.spawn(engine.resources.load(path), {x, 0.2f, z}, platform::yawRotation(180),
                                             [&](SceneObject& car) {
                                                 auto* driver = car.get<driveTrafficCar>();
                                                 driver->xPos = i, driver->yPos = j;
                                                 driver->currentTarget = {8.0f * i, 0, 8.0f * j};
                                             }));
    }
    int active = 0;
    for (size_t step = 0; auto _ : state) {
        // The cars take turns, so each of 20 returns every 20 steps. A returning run needs at
        // least one car, as the index is taken modulo their number.
        if (SceneObject* car = state.range(1) ? cars[step++ % cars.size()] : nullptr) {  // goes and comes back
            car->setActive(false);
            car->setActive(true);
        }
        engine.frame(0.02f);
    }
    // A car that is gone reads as null and isn't counted.
    for (SceneObject* car : cars) active += car && car->isActive();
    state.counters["cars left"] = active;
}
BENCHMARK(drivingCars)
    ->ArgNames({"cars", "returning"})
    ->Args({0, 0})
    ->Args({20, 0})
    ->Args({20, 1})
    ->Iterations(300)
    ->Unit(benchmark::kMillisecond);
