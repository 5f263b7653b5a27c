#include <benchmark/benchmark.h>

#include "world/generation/worldGenerator.h"

/// From seed to finished layers; a player waits for this before every run.
static void generateWorld(benchmark::State& state) {
    platform::Log log;
    game::WorldSettings settings;
    for (auto _ : state) {
        platform::Random random;
        ++settings.uniqueLevelNumber;
        benchmark::DoNotOptimize(game::WorldGenerator(settings, random, log).generate());
    }
}
BENCHMARK(generateWorld)->Unit(benchmark::kMillisecond)->Iterations(20);
