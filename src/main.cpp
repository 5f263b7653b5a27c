#include <chrono>
#include <cstdlib>
#include <random>
#include <thread>

#include "content/content.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/input/sdlEvents.h"
#include "platform/render/renderer.h"

int main() {
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;

    platform::Engine engine(platform::Store::defaultFile());
    content::addContent(engine);
    engine.random.reseed(std::random_device()());
    if (const char* language = std::getenv("LANG")) engine.texts.selectBest(language);
    auto window = platform::Window::open({}, engine.device, engine.log);
    if (!window) return 1;
    platform::SdlEvents events(engine.input, engine.device);
    platform::Renderer renderer(engine.stage);
    engine.audio.open();
    engine.scene.load("SceneBeforeBoot");

    auto frameBegan = Clock::now();
    while (!engine.device.quitRequested()) {
        const auto now = Clock::now();
        const double lasted = Seconds(now - frameBegan).count();
        frameBegan = now;
        events.pump();
        engine.frame(static_cast<float>(lasted));
        engine.interface.draw();
        renderer.draw();
        window->show();
        const Seconds pace(1.0 / engine.device.targetFrameRate);
        std::this_thread::sleep_until(frameBegan + std::chrono::duration_cast<Clock::duration>(pace));
    }
}
