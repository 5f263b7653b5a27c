/*
 * Times engine.frame in a running game with a fixed number of police cars. The setup lets a robot
 * play until a run has started, switches off the cops that are active and spawns units of its own.
 * Each iteration first puts missing units back and lets the robot play, and only then starts the
 * clock, so just the frame is counted.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "content/content.h"
#include "platform/engine.h"
#include "platform/physics/rigidBody.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "police/policeUnits.h"
#include "police/unitPlaces.h"
#include "robotPlayer.h"
#include "run/gameManager.h"
#include "vehicles/healthManager.h"

using namespace game;

/// A step of a whole run, with traffic, while so many police cars chase a good driver through the streets.
static void chase(benchmark::State& state) {
    constexpr float step = 0.02f;
    platform::Engine engine;
    for (const char* known : {"tutCompleted", "bonus-0", "gamesPlayed", "firstMap"}) engine.store.set(known, 1);
    engine.random.reseed(static_cast<uint64_t>(state.range(1)));
    content::addContent(engine);
    RobotPlayer robot(engine);
    engine.scene.load("gameScene");
    gameManager* run = nullptr;
    while (!run || !run->isGameStarted) {
        robot.play();
        engine.frame(step);
        run = engine.scene.find<gameManager>("gameManager");
    }
    run->invinsible = run->carPlayer->get<healthManager>()->isInvinsible = true;
    engine.scene.findTagged("thunder")->destroy();
    auto& police = *run->find<copsManager>("copsManager");
    police.disableActiveCops();
    police.currentLevel = 1;

    std::vector<SceneObject*> units;
    // At a height of -100 the new units lie below keepOut's limit of -50, so its first call looks
    // for a place for them even if they are active.
    for (int n = 0; n < state.range(0); ++n)
        units.push_back(engine.scene.spawn(engine.resources.load("police/policeCar"), {0, -100, 0}));
    const auto keepOut = [&] {
        for (SceneObject* unit : units) {
            if (unit->isActive() && unit->position().y > -50) continue;
            const auto place = police.get<unitPlaces>()->placeFor(*unit->get<driveCopCar>()->unit);
            // Without a place the unit stays as it is and is tried again before the next frame.
            if (!place) continue;
            unit->setPose(place->position, place->rotation);
            unit->setActive(true);
            unit->get<platform::RigidBody>()->setVelocity(place->velocity);
        }
    };

    std::vector<double> times;
    double chasing = 0;
    for (auto _ : state) {
        keepOut();
        robot.play();
        const auto begin = std::chrono::steady_clock::now();
        engine.frame(step);
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
        state.SetIterationTime(time.count());
        times.push_back(time.count() * 1000);
        // Summed over the frames and divided by their number below: 20 units that are active in
        // half of 2000 frames give 10.
        chasing += static_cast<double>(std::ranges::count_if(units, [](auto* unit) { return unit->isActive(); }));
    }
    std::ranges::sort(times);
    state.counters["median ms"] = times[times.size() / 2];
    state.counters["chasing"] = chasing / static_cast<double>(times.size());
}
// The runs with 0 units are the base to compare with: in the same world, the difference is what
// the 20 cars add.
BENCHMARK(chase)
    ->ArgNames({"units", "world"})
    ->ArgsProduct({{0, 20}, benchmark::CreateDenseRange(2, 7, 1)})
    ->Iterations(2000)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
