/// The map of the pause at 1280 by 720: how long its first picture takes after the press, and one while it is dragged.
/// With `fine` 1 as on a large screen, where it fades in and has a globe.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <vector>

#include "content/content.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/render/renderer.h"

using namespace platform;

namespace {

/// The game in a run, with a picture each frame.
struct Play {
    Engine engine;
    std::unique_ptr<Window> window;
    std::unique_ptr<Renderer> renderer;

    explicit Play(bool isFine) {
        content::addContent(engine);
        engine.store.set("tutCompleted", 1);
        window = Window::open({.visible = false}, engine.device, engine.log);
        if (!window) return;
        renderer = std::make_unique<Renderer>(engine.stage);
        engine.scene.load("gameScene");
        engine.store.set("lowSpecDevice", isFine ? 0 : 1);
        engine.device.qualityLevel = isFine ? 1 : 0;
        for (int i = 0; i < 90; ++i) frame();
        press(Key::enter);
        for (int i = 0; i < 60; ++i) frame();
    }
    void frame() {
        engine.frame(1.0f / 60);
        renderer->draw();
        window->show();
    }
    void press(Key key) {
        engine.input.pressKey(key);
        frame();
        engine.input.releaseKey(key);
    }
};

double seconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void openMap(benchmark::State& state) {
    for (auto _ : state) {
        Play play(state.range(0) == 1);
        if (!play.window) return state.SkipWithError("no graphics");
        const double before = seconds();
        play.press(Key::escape);
        state.SetIterationTime(seconds() - before);
    }
}

void dragMap(benchmark::State& state) {
    Play play(state.range(0) == 1);
    if (!play.window) return state.SkipWithError("no graphics");
    play.press(Key::escape);
    for (int i = 0; i < 150; ++i) play.frame();
    std::vector<double> times;
    const std::clock_t began = std::clock();
    float place = 0;
    play.engine.input.touch(0, TouchPhase::began, {200, 360});
    for (auto _ : state) {
        const double before = seconds();
        place = place > 800 ? 0 : place + 8;
        play.engine.input.touch(0, TouchPhase::moved, {200 + place, 360});
        play.frame();
        times.push_back((seconds() - before) * 1000);
    }
    std::sort(times.begin(), times.end());
    state.counters["median"] = times[times.size() / 2];
    // On a busy machine the work of all its cores says more than the clock.
    state.counters["work"] =
        1000.0 * static_cast<double>(std::clock() - began) / CLOCKS_PER_SEC / static_cast<double>(times.size());
}

}  // namespace

BENCHMARK(openMap)->ArgName("fine")->Arg(0)->Arg(1)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(dragMap)->ArgName("fine")->Arg(0)->Arg(1)->Iterations(200)->Unit(benchmark::kMillisecond);
