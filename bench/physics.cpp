/*
 * Measures three physics calls over the same paved streets: a step of the world, a ray down to the
 * ground, and characters that walk. Each benchmark builds its own engine and calls physics
 * directly in the timed loop, so the rest of a frame isn't counted.
 */
#include "platform/physics/physics.h"

#include <benchmark/benchmark.h>

#include "platform/engine.h"

using namespace platform;

namespace {

/// A window of the map: standing pieces on the land.
void buildStreets(Engine& engine, int pieces) {
    engine.scene.make("land").add<Land>(100, 100, 8.0f, [](int, int) { return true; });
    for (int i = 0; i < pieces; ++i) {
        SceneObject& piece = engine.scene.make("piece");
        // Rows of 40, with as much distance as a piece is wide, so that they form a closed floor:
        // piece 41 is at 302, 302.
        piece.setPosition({300 + 2.0f * static_cast<float>(i % 40), 0, 300 + 2.0f * static_cast<float>(i / 40)});
        piece.add<BoxCollider>(vec3(2, 0.2f, 2));
    }
}

void standingPiecesAndSleepers(benchmark::State& state) {
    Engine engine;
    buildStreets(engine, static_cast<int>(state.range(0)));
    for (int i = 0; i < state.range(1); ++i) {
        SceneObject& crate = engine.scene.make("crate");
        crate.setPosition({301 + 5.0f * static_cast<float>(i % 10), 0.7f, 301 + 5.0f * static_cast<float>(i / 10)});
        crate.add<BoxCollider>();
        crate.add<RigidBody>();
    }
    // The crates start above the floor; these 300 frames let them drop and settle before the
    // timing begins.
    for (int i = 0; i < 300; ++i) engine.frame(Clock::physicsStep);
    for (auto _ : state) engine.physics.step();
}
BENCHMARK(standingPiecesAndSleepers)->Args({1500, 0})->Args({1500, 60})->Unit(benchmark::kMicrosecond);

void rayOverTheStreets(benchmark::State& state) {
    Engine engine;
    buildStreets(engine, 1500);
    float x = 0;
    for (auto _ : state) {
        // Moves the ray on each time, so that it doesn't keep asking for the same spot; past 70 it
        // starts again, still over the pieces.
        x = x > 70 ? 0 : x + 0.37f;
        benchmark::DoNotOptimize(engine.physics.raycast({302 + x, 1, 305 + x / 3}, {0, -1, 0}, 2));
    }
}
BENCHMARK(rayOverTheStreets)->Unit(benchmark::kMicrosecond);

void walkingPeople(benchmark::State& state) {
    Engine engine;
    buildStreets(engine, 1500);
    std::vector<CharacterController*> people;
    for (int i = 0; i < 40; ++i) {
        SceneObject& person = engine.scene.make("person");
        person.setPosition({301 + 7.0f * static_cast<float>(i % 10), 0.1f, 301 + 7.0f * static_cast<float>(i / 10)});
        people.push_back(&person.add<CharacterController>());
    }
    float way = 0.05f;
    for (auto _ : state) {
        // Back and forth by 0.05, so that people stay near their places however many iterations
        // run. The downward part presses them onto the floor; one iteration moves all 40.
        way = -way;
        for (CharacterController* person : people) person->move({way, -0.4f, 0});
    }
}
BENCHMARK(walkingPeople)->Unit(benchmark::kMicrosecond);

}  // namespace
