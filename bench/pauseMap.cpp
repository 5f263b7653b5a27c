/// The map of the pause at 1280 by 720: how long its first picture takes after the press, and one while it is dragged.
/// With `fine` 1 as on a large screen, where it fades in and has a globe.
#include "drawnGame.h"

using namespace platform;

namespace {

/// The game in a run.
struct Play : DrawnGame {
    explicit Play(bool isFine) {
        if (!window) return;
        engine.store.set("tutCompleted", 1);
        engine.scene.load("gameScene");
        engine.store.set("lowSpecDevice", isFine ? 0 : 1);
        engine.device.qualityLevel = isFine ? 1 : 0;
        frames(90);
        press(Key::enter);
        frames(60);
    }
};

void openMap(benchmark::State& state) {
    for (auto _ : state) {
        Play play(state.range(0) == 1);
        if (!play.window) return state.SkipWithError("no graphics");
        const double before = secondsNow();
        play.press(Key::escape);
        state.SetIterationTime(secondsNow() - before);
    }
}

void dragMap(benchmark::State& state) {
    Play play(state.range(0) == 1);
    if (!play.window) return state.SkipWithError("no graphics");
    play.press(Key::escape);
    play.frames(150);
    FrameTimes times;
    float place = 0;
    play.engine.input.touch(0, TouchPhase::began, {200, 360});
    for (auto _ : state)
        times.time([&] {
            place = place > 800 ? 0 : place + 8;
            play.engine.input.touch(0, TouchPhase::moved, {200 + place, 360});
            play.frame();
        });
    times.report(state);
}

}  // namespace

BENCHMARK(openMap)->ArgName("fine")->Arg(0)->Arg(1)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(dragMap)->ArgName("fine")->Arg(0)->Arg(1)->Iterations(200)->Unit(benchmark::kMillisecond);
