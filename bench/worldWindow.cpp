/// What the world costs while one drives through it: a row of tiles each 8 units, and the first window of a run.
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "content/content.h"
#include "content/world/worldPieces.h"
#include "platform/engine.h"
#include "world/Grid.h"
#include "world/building/moduleBuilderScript.h"

namespace {

struct World {
    platform::Engine engine;
    game::Grid* grid = nullptr;

    explicit World(int cellI, int cellJ) {
        content::addContent(engine);
        engine.store.set("cellI", cellI);
        engine.store.set("cellJ", cellJ);
        engine.scene.load("landscape");
        for (int n = 0; n < 3; ++n) engine.frame(1.0f / 60);
        grid = engine.scene.find<game::Grid>("gridManager");
    }
};

/// Drives along x through town or countryside; the worst row counts as much as the mean.
void newRow(benchmark::State& state) {
    World world(static_cast<int>(state.range(0)), static_cast<int>(state.range(1)));
    // Nobody reaches another island within a second; by then its houses are made, on a thread of their own.
    std::this_thread::sleep_for(std::chrono::seconds(1));
    double worst = 0;
    for (auto _ : state) {
        game::SceneObject& player = *world.grid->player();
        player.setPosition(player.position() + platform::vec3(game::cellSize, 0, 0));
        auto start = std::chrono::steady_clock::now();
        world.engine.frame(1.0f / 60);
        std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(time.count());
        worst = std::max(worst, time.count());
    }
    state.counters["worst_ms"] = worst * 1000;
}
BENCHMARK(newRow)
    ->Args({1530, 1130})
    ->Args({1354, 1119})
    ->Args({1083, 808})
    ->Iterations(200)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

void firstWindow(benchmark::State& state) {
    World world(1530, 1130);
    for (auto _ : state) {
        state.PauseTiming();
        auto& workshop = world.engine.scene.make("moduleBuilder");
        auto& builder = workshop.add<game::moduleBuilderScript>();
        content::setUpModuleBuilder(builder);
        world.grid->moduleBuilder = builder;
        state.ResumeTiming();
        world.grid->generateInitial(1530, 1130);
        world.engine.frame(1.0f / 60);
    }
}
BENCHMARK(firstWindow)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
