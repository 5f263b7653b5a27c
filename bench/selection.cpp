/// The selection screen: how long it takes to open, until it shows, and a frame while both columns are flicked through.
/// With `all` 1 the player owns everything.
#include "core/ownedEntries.h"
#include "drawnGame.h"

using namespace platform;

namespace {

// Writes 1 for each of the numbers 0 to 29 in each rarity, whether or not the player had that
// vehicle or character before.
void give(Store& store) {
    for (const game::EntryKeys& entries : {game::vehicleEntries, game::characterEntries})
        for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
            for (int number = 0; number < 30; ++number) store.set(entries.owned(rarity, number), 1);
}

void openSelection(benchmark::State& state) {
    // Each pass builds a game of its own, so that the scene is never opened a second time in the
    // same one.
    for (auto _ : state) {
        DrawnGame play;
        if (!play.window) return state.SkipWithError("no graphics");
        if (state.range(0)) give(play.engine.store);
        play.engine.scene.load("gameScene");
        // These frames stay outside the measured time: the clock covers just the load and the two
        // frames after it.
        play.frames(90);
        const double before = secondsNow();
        play.engine.scene.load("characterSelectScene");
        play.frames(2);
        state.SetIterationTime(secondsNow() - before);
    }
}

void flickSelection(benchmark::State& state) {
    DrawnGame play;
    if (!play.window) return state.SkipWithError("no graphics");
    if (state.range(0)) give(play.engine.store);
    play.engine.scene.load("characterSelectScene");
    play.frames(60);
    FrameTimes times;
    int step = 0;
    for (auto _ : state)
        times.time([&] {
            // One flick lasts 30 steps: began at y = 200, moved by 12 a step, ended at step 20
            // with y = 440. Steps 21 to 29 send no touch, so those frames show the columns after
            // release.
            const float y = 200 + static_cast<float>(step % 30) * 12;  // both thumbs flick, again and again
            const TouchPhase phase = step % 30 == 0    ? TouchPhase::began
                                     : step % 30 == 20 ? TouchPhase::ended
                                                       : TouchPhase::moved;
            if (step % 30 <= 20)
                for (int finger : {0, 1}) play.engine.input.touch(finger, phase, {finger ? 900 : 300, y});
            ++step;
            play.frame();
        });
    times.report(state);
}

}  // namespace

// Manual time makes the benchmark report what SetIterationTime was given; otherwise the building
// of the game and its 90 frames would count too.
BENCHMARK(openSelection)->ArgName("all")->Arg(0)->Arg(1)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(flickSelection)->ArgName("all")->Arg(0)->Arg(1)->Iterations(600)->Unit(benchmark::kMillisecond);
