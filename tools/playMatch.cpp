/// Lets robots play an online match, and saves what each of them sees at the same moment as one picture:
///     playMatch FOLDER PLAYERS FROM TO EVERY [delay=MILLISECONDS]
/// and prints how far each is from the nearest wanted player or dropped role (W: he is wanted), with his points.
/// All times are in seconds, counted from the moment when the players enter the lobby. The first four are shown.
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <string>
#include <vector>

#include "content/content.h"
#include "content/scenes/persistent.h"
#include "managers/arrowManager.h"
#include "managers/dontDestroyV2.h"
#include "managers/networkMainData.h"
#include "matchPlayer.h"
#include "online/matchScores.h"
#include "platform/device/window.h"
#include "platform/image/png.h"
#include "platform/render/renderer.h"
#include "server/memoryHost.h"

namespace {

using platform::Image;

constexpr int columns = 2, mostShown = 4;
constexpr float frameTime = 1.0f / 60;  // s

/// One player's game with what shows it.
struct Seat {
    Seat(MemoryHost& host, int number) : robot(engine, static_cast<uint64_t>(number)) {
        engine.log.printFrom = platform::Log::Level::error;
        engine.random.reseed(static_cast<uint64_t>(number));
        engine.network.useCarrier(host);
        engine.network.regions = {{"test", "memory"}};
        for (const char* known : {"tutCompleted", "bonus-0", "firstMap"}) engine.store.set(known, 1);
        engine.device.qualityLevel = 1;
        engine.device.setMonitorSide(1920);
        content::addContent(engine);
        engine.scene.define("lobby", content::addPersistentObjects);
        engine.scene.load("lobby");
    }
    platform::Engine engine;
    game::MatchPlayer robot;
    std::unique_ptr<platform::Renderer> renderer;
};

/// Half as wide and high, side by side.
Image sheetOf(const std::vector<std::unique_ptr<Seat>>& seats) {
    const int shown = std::min(static_cast<int>(seats.size()), mostShown);
    const platform::Device& device = seats[0]->engine.device;
    const int width = device.screenWidth() / 2, height = device.screenHeight() / 2;
    Image sheet(columns * width, (shown + columns - 1) / columns * height);
    for (int i = 0; i < shown; ++i) {
        seats[i]->renderer->draw();
        const Image picture = seats[i]->renderer->picture();
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                sheet.at(i % columns * width + x, i / columns * height + y) = picture.at(2 * x, 2 * y);
    }
    return sheet;
}

void report(const platform::Engine& engine) {
    const auto* match = game::onlinePart<game::networkMainData>(engine.scene);
    const auto* roles = engine.scene.find<game::arrowManager>("arrowManager");
    if (!match || !match->isPlaying || !roles) return;
    const bool isWanted = match->isCurrentlyWanted();
    std::printf("  %s%5.0f %5d", isWanted ? "W" : " ", isWanted ? 0 : 2 * roles->minEnemyDistance,
                game::onlinePart<game::matchScores>(engine.scene)->myScore);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 6) return std::fprintf(stderr, "playMatch FOLDER PLAYERS FROM TO EVERY [delay=MILLISECONDS]\n"), 2;
    const int players = std::max(std::atoi(arguments[2]), 1);
    const double from = std::atof(arguments[3]), to = std::atof(arguments[4]);
    const double every = std::max(std::atof(arguments[5]), 0.05);
    int delay = 50;
    for (int i = 6; i < count; ++i) std::sscanf(arguments[i], "delay=%d", &delay);

    MemoryHost host;
    host.weather = {.delay = delay / 1000.0, .jitter = 0.01, .loss = 0.01};
    std::vector<std::unique_ptr<Seat>> seats;
    for (int i = 1; i <= players; ++i) seats.push_back(std::make_unique<Seat>(host, i));
    platform::Engine& first = seats[0]->engine;
    auto window = platform::Window::open({.visible = false}, first.device, first.log);
    if (!window) return 1;
    for (const auto& seat : seats) seat->renderer = std::make_unique<platform::Renderer>(seat->engine.stage);

    bool saved = true;
    double next = from;
    for (double time = 0; time <= to; time += frameTime) {
        for (const auto& seat : seats) {
            host.pass(frameTime / static_cast<double>(seats.size()));
            seat->robot.play();
            seat->engine.frame(frameTime);
        }
        if (time < next) continue;
        next += every;
        std::printf("%6.1f", time);
        for (const auto& seat : seats) report(seat->engine);
        std::puts("");
        char name[32];
        std::snprintf(name, sizeof name, "/%06.2f.png", time);
        saved &= platform::writePng(arguments[1] + std::string(name), sheetOf(seats));
    }
    for (const auto& seat : seats) seat->renderer.reset();  // before the window that they draw with
    return saved ? 0 : 1;
}
