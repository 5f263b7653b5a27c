#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <memory>
#include <vector>

#include "content/content.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/render/renderer.h"

/// The game at 1280 by 720, with a picture each frame.
struct DrawnGame {
    platform::Engine engine;
    std::unique_ptr<platform::Window> window;  ///< none where there are no graphics
    std::unique_ptr<platform::Renderer> renderer;

    DrawnGame() {
        content::addContent(engine);
        window = platform::Window::open({.visible = false}, engine.device, engine.log);
        if (window) renderer = std::make_unique<platform::Renderer>(engine.stage);
    }
    void frame() {
        engine.frame(1.0f / 60);
        renderer->draw();
        window->show();
    }
    void frames(int count) {
        for (int i = 0; i < count; ++i) frame();
    }
    void press(platform::Key key) {
        engine.input.pressKey(key);
        frame();
        engine.input.releaseKey(key);
    }
};

inline double secondsNow() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

/// Frames that are timed one by one: their median, and what all cores worked for each, which says more on a busy
/// machine.
class FrameTimes {
public:
    template <class Frame>
    void time(Frame&& frame) {
        const double before = secondsNow();
        frame();
        times_.push_back((secondsNow() - before) * 1000);
    }
    void report(benchmark::State& state) {
        const auto count = static_cast<double>(times_.size());
        std::ranges::sort(times_);
        state.counters["median"] = times_[times_.size() / 2];
        state.counters["work"] = 1000.0 * static_cast<double>(std::clock() - began_) / CLOCKS_PER_SEC / count;
    }

private:
    std::vector<double> times_;  // ms
    std::clock_t began_ = std::clock();
};
