/// Frames while the player crosses from one island to the next: the first change of theme makes what nobody has seen.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "content/content.h"
#include "content/scenes/scenes.h"
#include "platform/engine.h"
#include "run/gameManager.h"
#include "traffic/peasantManager.h"
#include "traffic/trafficManager.h"
#include "world/Grid.h"
#include "world/building/moduleBuilderScript.h"

using namespace game;

static void changeOfTheme(benchmark::State& state) {
    constexpr float frame = 1 / 60.0f;
    platform::Engine engine;
    content::addContent(engine);
    // A fixed seed, set before the scene is loaded, makes the engine's random numbers begin alike
    // in each run.
    engine.random.reseed(1);
    engine.scene.define("streets", [](Scene& scene) {
        content::buildGameScene(scene);
        for (Grid* grid : scene.all<Grid>()) {
            grid->useRandom = false;
            grid->settings.uniqueLevelNumber = 1;
        }
    });
    engine.scene.load("streets");
    // Runs so many frames and gives the longest in seconds. A frame that is done early sleeps for
    // the rest of its 1/60 s, which leaves other threads the time that they would have in play;
    // the sleep comes after the measurement and doesn't count.
    const auto run = [&](int frames) {
        double worst = 0;
        for (int n = 0; n < frames; ++n) {
            const auto begin = std::chrono::steady_clock::now();
            engine.frame(frame);
            const std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
            worst = std::max(worst, time.count());
            if (time.count() < frame) std::this_thread::sleep_for(std::chrono::duration<double>(frame) - time);
        }
        return worst;
    };
    run(180);
    auto& manager = *engine.scene.find<gameManager>("gameManager");
    Grid& grid = *manager.find<Grid>("gridManager");
    int theme = grid.activeLevelInt;
    for (auto _ : state) {
        // Goes round the themes 0 to 5: after 5 comes 0.
        theme = (theme + 1) % 6;
        const auto begin = std::chrono::steady_clock::now();
        grid.moduleBuilder->switchToLevel(theme);
        manager.find<peasantManager>("peasantManager")->switchToLevel(theme);
        manager.find<trafficManager>("trafficManager")->switchToLevel(theme);
        const std::chrono::duration<double> change = std::chrono::steady_clock::now() - begin;
        const double worst = run(240);
        // The greater of the two counts, not their sum: a change of 12 ms followed by a worst
        // frame of 20 ms is reported as 20 ms.
        state.SetIterationTime(std::max(worst, change.count()));
        // Counters begin at 0 and keep the maximum over all passes, in ms.
        state.counters["change_ms"] = std::max<double>(state.counters["change_ms"], change.count() * 1000);
        state.counters["worst_ms"] = std::max<double>(state.counters["worst_ms"], worst * 1000);
    }
}
// Five passes over six themes: a start at 0 leads through 1, 2, 3, 4 and 5, so no theme is
// switched to twice.
BENCHMARK(changeOfTheme)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);
