/*
 * Measures engine.frame in one fixed world while cars and pedestrians are topped up around the
 * player before each frame. The topping up runs with the library's timer paused, and a second
 * clock around the frame alone collects the times for the median. The benchmark's arguments set
 * the limits of the two managers before the first iteration.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "content/content.h"
#include "content/scenes/scenes.h"
#include "platform/engine.h"
#include "run/gameManager.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "traffic/peasantManager.h"
#include "traffic/trafficManager.h"
#include "world/Grid.h"
#include "world/cells.h"

using namespace game;

/// Frames of a run through real streets, without graphics: as many cars and pedestrians as fit around the player, whose
/// car drives itself.
static void busyCity(benchmark::State& state) {
    constexpr float frame = 1 / 60.0f;
    constexpr int world = 1;
    platform::Engine engine;
    content::addContent(engine);
    engine.random.reseed(world);
    // The grids are changed within the scene's builder, right after they are made, so that each
    // case drives through the streets of the same world number.
    engine.scene.define("streets", [](Scene& scene) {
        content::buildGameScene(scene);
        for (Grid* grid : scene.all<Grid>()) {
            grid->useRandom = false;
            grid->settings.uniqueLevelNumber = world;
        }
    });
    engine.scene.load("streets");
    engine.frame(frame);
    auto& run = *engine.scene.find<gameManager>("gameManager");
    auto& grid = *engine.scene.find<Grid>("gridManager");
    auto& traffic = *run.find<trafficManager>("trafficManager");
    traffic.maxTrafficActiveAmount.fill(static_cast<int>(state.range(1)));
    auto& people = *run.find<peasantManager>("peasantManager");
    people.maxActiveAmount = static_cast<int>(state.range(0)) / 2;

    std::vector<double> times;
    for (auto _ : state) {
        // Whoever has driven away is replaced by the next one.
        state.PauseTiming();
        // Four places per frame, each 10 to 30 units from the car in a random direction; one that
        // is neither road nor sidewalk is dropped.
        for (int tries = 0; tries < 4; ++tries) {
            const vec3 place =
                run.controlled()->position() +
                platform::yawDirection(engine.random.range(0.0f, 360.0f)) * engine.random.range(10.0f, 30.0f);
            const auto [i, j] = cellAt(place);
            if (grid.wegMatrix(i, j) && state.range(1) > 0)
                traffic.placeTrafficCarWithChance(i, j, grid.wegMatrix(i + 2, j) ? 90 : 0, 0, Region::city);
            if (grid.gebied(i, j) == Area::sidewalk) people.placePeasant(i, j, 0, 99, engine.random.range(0, 2));
        }
        state.ResumeTiming();
        const auto begin = std::chrono::steady_clock::now();
        engine.frame(frame);
        times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count());
    }
    // Counted once after the last frame, so these are the numbers at the end and no average.
    const size_t walking = engine.scene.all<peasantInput>().size(), cars = engine.scene.all<driveTrafficCar>().size();
    // Only the middle value has to be in its place, so a full sort isn't needed: of 12,000 times
    // it is the one at index 6000.
    std::nth_element(times.begin(), times.begin() + times.size() / 2, times.end());
    state.counters["median ms"] = times[times.size() / 2];
    state.counters["people"] = static_cast<double>(walking);
    state.counters["cars"] = static_cast<double>(cars);
}
// Nobody, people only, cars only and both, so that the differences show what each group costs.
BENCHMARK(busyCity)->Args({0, 0})->Args({30, 0})->Args({0, 20})->Args({30, 20})->Iterations(12000)->Unit(
    benchmark::kMillisecond);
