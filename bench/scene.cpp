/*
 * Times one frame of a scene where objects with a Counter stand between idle ones: i = 0, 16, 32
 * and so on up to 4784 get one, so the busy are spread over the whole list.
 */
#include "platform/scene/scene.h"

#include <benchmark/benchmark.h>

#include "platform/engine.h"

using namespace platform;

namespace {

struct Counter : Component {
    int frames = 0;
    void onFrame() override { ++frames; }
};

/// 5,000 objects of which 300 have something to do in each frame.
void frameOfALargeScene(benchmark::State& state) {
    Engine engine;
    for (int i = 0; i < 5000; ++i) {
        SceneObject& object = engine.scene.make("object");
        if (i % 16 == 0 && i / 16 < 300) object.add<Counter>();
    }
    for (auto _ : state) engine.frame(1 / 60.0f);
}
BENCHMARK(frameOfALargeScene)->Unit(benchmark::kMicrosecond);

}  // namespace
