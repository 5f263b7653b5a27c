#include <benchmark/benchmark.h>

#include "content/content.h"
#include "platform/engine.h"

/// The game without a window, as the player leaves it on the main screen.
static void MainScreenFrame(benchmark::State& state) {
    platform::Engine engine;
    content::addContent(engine);
    engine.scene.load("gameScene");
    for (int i = 0; i < 300; ++i) engine.frame(1.0f / 60);
    for (auto _ : state) engine.frame(1.0f / 60);
}
BENCHMARK(MainScreenFrame)->Unit(benchmark::kMillisecond);

/// From the restart to the street around the car.
static void Restart(benchmark::State& state) {
    platform::Engine engine;
    content::addContent(engine);
    engine.scene.load("gameScene");
    for (int i = 0; i < 10; ++i) engine.frame(1.0f / 60);
    for (auto _ : state) {
        engine.scene.load("gameScene");
        for (int i = 0; i < 3; ++i) engine.frame(1.0f / 60);
    }
}
BENCHMARK(Restart)->Unit(benchmark::kMillisecond);
