/// Lets a robot play for hours, faster than they pass, and tells now and then how much memory the game takes:
///     playHours WORLD MINUTES EVERY
/// For most of the time it drives well, else it presses whatever key comes, so that all screens are seen too.
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string>

#include "../tests/robotPlayer.h"
#include "content/content.h"
#include "knownPlayer.h"
#include "platform/device/window.h"
#include "platform/render/renderer.h"

namespace {

/// Of this process, in MB.
long residentMemory() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmRSS:")) return std::atol(line.c_str() + 6) / 1024;
    return 0;
}

/// Holds one key after another, without a plan.
class Child {
public:
    explicit Child(platform::Engine& engine, int seed) : input_(engine.input), random_(seed) {}

    void play(double now) {
        using platform::Key;
        constexpr Key keys[] = {Key::w,     Key::a,      Key::d,         Key::s,          Key::e,
                                Key::enter, Key::escape, Key::leftArrow, Key::rightArrow, Key::space};
        if (now < until_) return;
        letGo();
        until_ = now + random_.range(0.2f, 1.5f);
        input_.pressKey(held_ = keys[random_.range(0, static_cast<int>(std::size(keys)))]);
    }
    void letGo() {
        if (held_ != platform::Key::other) input_.releaseKey(std::exchange(held_, platform::Key::other));
    }

private:
    platform::Input& input_;
    platform::Random random_;
    platform::Key held_ = platform::Key::other;
    double until_ = 0;
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) return std::fprintf(stderr, "playHours WORLD MINUTES EVERY\n"), 2;
    const int world = std::atoi(arguments[1]);
    const double end = 60 * std::atof(arguments[2]), every = 60 * std::atof(arguments[3]);

    platform::Engine engine;
    letHimKnowTheGame(engine.store);
    engine.random.reseed(static_cast<uint64_t>(world));
    content::addContent(engine);
    auto window = platform::Window::open({.visible = false}, engine.device, engine.log);
    if (!window) return 1;
    platform::Renderer renderer(engine.stage);
    game::RobotPlayer driver(engine, game::RobotPlayer::good, static_cast<uint64_t>(world));
    Child child(engine, world);
    engine.scene.load("gameScene");

    constexpr float frameTime = 1.0f / 15;
    constexpr int drawnFrames = 12;  // one of so many is drawn
    double now = 0, nextReport = every;
    for (int frame = 0; now < end; ++frame, now += frameTime) {
        const bool isWild = static_cast<int>(now / 60) % 4 == 3;  // every fourth minute
        isWild ? driver.letGo() : child.letGo();
        isWild ? child.play(now) : driver.play();
        engine.frame(frameTime);
        if (frame % drawnFrames == 0) renderer.draw(), window->show();
        if (now < nextReport) continue;
        std::printf("%4.0f minutes  %4ld MB\n", now / 60, residentMemory());
        std::fflush(stdout);
        nextReport += every;
    }
}
