/// How long one picture takes at 1280 by 720: a street of the game, and 3,000 pieces of 150 models in six palettes.
#include <benchmark/benchmark.h>
#include <time.h>

#include <algorithm>
#include <array>

#include "content/content.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/renderer.h"

using namespace platform;

namespace {

constexpr int models = 150, pieces = 3000, palettes = 6;
constexpr float window = 80;  // units; as much land as stands around the player

/// A house, a thing on the street or a plant: 7 to 24 blocks, as in the game.
Model something(int number) {
    Random random(static_cast<uint64_t>(number));
    ModelBuilder m(ModelBuilder::Stands::onGround);
    float size = number % 10 == 0 ? 6.0f : number % 3 == 0 ? 2.0f : 0.8f;
    m.box(0, {0, 0, 0}, vec3(size, size * 0.8f, size));
    for (int block = random.range(6, 23); block > 0; --block)
        m.box(block,
              {random.range(-0.5f, 0.5f) * size, random.range(0.0f, 0.8f) * size, random.range(-0.5f, 0.5f) * size},
              vec3(random.range(0.1f, 0.3f) * size));
    return m.build();
}

void fill(Engine& engine) {
    Random random(1);
    std::vector<std::shared_ptr<Material>> looks;
    for (int i = 0; i < palettes; ++i) {
        auto palette = std::make_shared<Texture>(Texture::paletteSlots, 1);
        for (Colour& colour : palette->edit().pixels)
            colour = {static_cast<uint8_t>(random.range(90, 250)), static_cast<uint8_t>(random.range(90, 250)),
                      static_cast<uint8_t>(random.range(90, 250)), 255};
        looks.push_back(makeMaterial(palette));
    }
    for (int i = 0; i < pieces; ++i) {
        SceneObject& object = engine.scene.make("piece");
        vec3 place(random.range(-window / 2, window / 2), 0, random.range(-window / 2, window / 2));
        object.setLocal(place, yawRotation(static_cast<float>(random.range(0, 4)) * 90), {i % 5 ? 1 : -1, 1, 1});
        int number = i % models;
        const Model& model = *engine.stage.model(std::to_string(number), [=] { return something(number); });
        showModel(object, model, looks[random.range(0, palettes)]);
    }
    SceneObject& ground = engine.scene.make("ground");
    ModelBuilder m;
    m.box(1, {0, -1, 0}, {300, 1, 300});
    showModel(ground, m.build(), looks[0]);
    SceneObject& sun = engine.scene.make("sun");
    sun.setRotation(rotationOf(48, 12));
    sun.add<Light>();
}

double milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

/// `size` is half the height that the camera shows, in units: 14 is the game at full speed, 40 everything at once.
void drawing(benchmark::State& state) {
    Engine engine;
    auto screen = Window::open({.visible = false}, engine.device, engine.log);
    if (!screen) return state.SkipWithError("no graphics");
    engine.device.qualityLevel = static_cast<int>(state.range(1));
    fill(engine);
    SceneObject& eye = engine.scene.make("camera");
    eye.setRotation(rotationOf(50, -45));
    Camera& camera = eye.add<Camera>();
    camera.orthographic = true;
    camera.size = static_cast<float>(state.range(0));
    Renderer renderer(engine.stage);
    float time = 0;
    auto frame = [&] {
        eye.setPosition(vec3(time += 0.01f, 0, 0) - eye.forward() * 60.0f);
        renderer.draw();
        screen->show();
    };
    for (int i = 0; i < 5; ++i) frame();  // the first ones translate programs and send meshes
    // On a busy machine the processor time says more than the clock: software graphics uses this thread for corners,
    // others for pixels.
    const std::array<clockid_t, 3> clocks{CLOCK_MONOTONIC, CLOCK_THREAD_CPUTIME_ID, CLOCK_PROCESS_CPUTIME_ID};
    std::array<std::vector<double>, 3> spent;
    for (auto _ : state) {
        std::array<double, 3> begin;
        for (size_t i = 0; i < 3; ++i) begin[i] = milliseconds(clocks[i]);
        frame();
        for (size_t i = 0; i < 3; ++i) spent[i].push_back(milliseconds(clocks[i]) - begin[i]);
    }
    for (auto& times : spent) std::sort(times.begin(), times.end());
    auto median = [&](size_t clock) { return spent[clock][spent[clock].size() / 2]; };
    state.counters["frame_ms"] = median(0);
    state.counters["own_ms"] = median(1);
    state.counters["others_ms"] = median(2) - median(1);
    state.counters["pieces"] = renderer.counts().pieces;
    state.counters["calls"] = renderer.counts().calls;
    state.counters["triangles"] = static_cast<double>(renderer.counts().triangles);
}

/// A frame of the game on its main screen: a street with houses, traffic and the interface.
void street(benchmark::State& state) {
    Engine engine;
    auto screen = Window::open({.visible = false}, engine.device, engine.log);
    if (!screen) return state.SkipWithError("no graphics");
    engine.device.qualityLevel = static_cast<int>(state.range(0));
    content::addContent(engine);
    engine.store.set("tutCompleted", 1);
    engine.scene.load("gameScene");
    Renderer renderer(engine.stage);
    auto frame = [&] {
        engine.frame(1.0f / 60);
        renderer.draw();
        screen->show();
    };
    for (int i = 0; i < 120; ++i) frame();
    for (auto _ : state) frame();
    state.counters["calls"] = renderer.counts().calls;
    state.counters["triangles"] = static_cast<double>(renderer.counts().triangles);
}

}  // namespace

BENCHMARK(street)
    ->ArgName("quality")
    ->Arg(0)
    ->Arg(1)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(60)
    ->Repetitions(7)
    ->ReportAggregatesOnly()
    ->UseRealTime();
BENCHMARK(drawing)
    ->ArgNames({"size", "quality"})
    ->Args({14, 1})
    ->Args({14, 0})
    ->Args({40, 0})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(40)
    ->Repetitions(5)
    ->ReportAggregatesOnly()
    ->UseRealTime();
