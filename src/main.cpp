/*
 * Starts the game and runs its loop. The arguments become network regions or an opened link before
 * the window opens and the first scene is loaded. Each pass then takes input, advances the engine
 * by the time since the previous pass began, draws, and sleeps until its next slot, until the
 * device is asked to quit.
 */
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <random>
#include <thread>

#include "content/content.h"
#include "online/friendLinkHandler.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/input/sdlEvents.h"
#include "platform/render/renderer.h"
#include "server/host.h"

namespace {

constexpr char usage[] = R"(./play                    online, the windows of this machine meet
./play ADDRESS            they meet at this host; ADDRESS:PORT if it has another port than usual
./play CODE=ADDRESS...    or at one for each region, such as eu=play.example.org
)";

/// Where the player wants to play with others: "play.example.org", or several regions, each as "eu=play.example.org".
/// Without any, the windows of this machine meet. A friend's link opens the game too.
void readArguments(platform::Engine& engine, server::OwnHost& ownHost, int count, char** words) {
    platform::Network& network = engine.network;
    for (int i = 1; i < count; ++i) {
        const std::string place = words[i];
        const size_t equals = place.find('=');
        // Tested before the split below, since a link may hold a '=' of its own and would be taken
        // for a region.
        if (place.find("://") != std::string::npos) {
            engine.tables.set(game::OpenedLink{place});
            continue;
        }
        // A bare host gets an empty region code; "eu=play.example.org" is cut at the first '='
        // into "eu" and the host.
        if (equals == std::string::npos)
            network.regions.push_back({"", place});
        else
            network.regions.push_back({place.substr(0, equals), place.substr(equals + 1)});
    }
    network.hostHere = [&] { return ownHost.start(); };
    network.settings.own = server::defaultSettings();
}

/// As everywhere: the first of these that says anything.
std::string systemLanguage() {
    // A variable that is set but empty is passed over, so the next one gets its say.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* language = std::getenv(name); language && *language) return language;
    return "";
}

}  // namespace

int main(int count, char** words) {
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;

    if (count > 1 && *words[1] == '-') return std::fputs(usage, stderr), 2;
    // Declared before the events and the renderer, which are built on its members, and so
    // destroyed after them.
    platform::Engine engine(platform::Store::defaultFile());
    content::addContent(engine);
    server::OwnHost ownHost;
    readArguments(engine, ownHost, count, words);
    engine.random.reseed(std::random_device()());
    engine.texts.selectBest(systemLanguage());
    auto window = platform::Window::open({.width = 0, .waitForScreen = false}, engine.device, engine.log);
    if (!window) return 1;
    platform::SdlEvents events(engine.input, engine.device);
    events.onAway = [&](bool isAway) { engine.scene.applicationPause(isAway); };
    platform::Renderer renderer(engine.stage);
    engine.audio.open();
    engine.scene.load("SceneBeforeBoot");

    auto frameBegan = Clock::now(), nextFrame = frameBegan;
    while (!engine.device.quitRequested()) {
        const auto now = Clock::now();
        const double lasted = Seconds(now - frameBegan).count();
        frameBegan = now;
        events.pump();
        engine.frame(static_cast<float>(lasted));
        renderer.draw();
        window->show();
        // An even pace of our own: waiting for the screen would turn 40 frames a second into 30.
        const auto pace = std::chrono::duration_cast<Clock::duration>(Seconds(1.0 / engine.device.targetFrameRate));
        // A late frame moves the schedule to now instead of leaving a debt. At 40 frames a second
        // the pace is 25 ms: if the first frame takes 100 ms, the slot becomes 100, not 25, and
        // the next is 125. Without this, several frames would rush by unpaced to catch up.
        nextFrame = std::max(nextFrame + pace, Clock::now());
        std::this_thread::sleep_until(nextFrame);
    }
}
