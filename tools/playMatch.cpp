/// Lets robots play an online match, and saves what each of them sees at the same moment as one picture:
///     playMatch FOLDER PLAYERS FROM TO EVERY [delay=MILLISECONDS] [seed=NUMBER] [taalID=LANGUAGE] [720x1280]
/// and prints how far each is from the nearest wanted player or dropped role (W: he is wanted), with his points, and
/// how long everybody was wanted and each lost role lay on the ground. All times are in seconds, counted from the
/// moment when the players enter the lobby. The first four are shown; the folder "-" stands for no pictures.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <glm/geometric.hpp>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/onlinePart.h"
#include "matchPlayer.h"
#include "online/arrowManager.h"
#include "online/matchScores.h"
#include "online/networkMainData.h"
#include "online/wantedItem.h"
#include "platform/device/window.h"
#include "platform/render/renderer.h"
#include "police/driveCopCar.h"
#include "server/memoryHost.h"
#include "sheet.h"
#include "vehicles/healthManager.h"

namespace {

constexpr float frameTime = 1.0f / 60;  // s

/// One player's game with what shows it.
struct Seat {
    Seat(MemoryHost& host, uint64_t seed) : robot(engine, seed) {
        engine.log.printFrom = platform::Log::Level::error;
        engine.random.reseed(seed);
        engine.network.useCarrier(host);
        engine.network.regions = {{"test", "memory"}};
        for (const char* known : {"bonus-0", "firstMap"}) engine.store.set(known, 1);
        engine.device.qualityLevel = 1;
        engine.device.setMonitorSide(1920);
        game::loadLobby(engine);
    }
    platform::Engine engine;
    game::MatchPlayer robot;
    std::unique_ptr<platform::Renderer> renderer;
    float wantedFor = 0;  // s, without a break
    int mostHunters = 0;  // police vehicles of his own game that were near him at once in that time
    float health = 0;     // of his car, 0..1
};

bool savePicture(const std::vector<std::unique_ptr<Seat>>& seats, const std::string& file) {
    constexpr size_t mostShown = 4;
    Sheet sheet(2, 2);
    for (size_t i = 0; i < std::min(seats.size(), mostShown); ++i) {
        seats[i]->renderer->draw();
        sheet.add(seats[i]->renderer->picture());
    }
    return sheet.save(file);
}

void report(const platform::Engine& engine) {
    const auto* match = game::onlinePart<game::networkMainData>(engine.scene);
    const auto* roles = engine.scene.find<game::arrowManager>("arrowManager");
    if (!match || !match->isPlaying || !roles) return;
    const bool isWanted = match->isCurrentlyWanted();
    std::printf("  %s%5.0f %5d", isWanted ? "W" : " ", isWanted ? 0 : 2 * roles->minEnemyDistance,
                game::onlinePart<game::matchScores>(engine.scene)->myScore);
}

/// Prints how long somebody was wanted, once he no longer is.
void watchRole(Seat& seat, double time) {
    constexpr float near = 20;  // units
    const auto* match = game::onlinePart<game::networkMainData>(seat.engine.scene);
    if (match && match->isPlaying && match->isCurrentlyWanted() && match->currentControllingObject) {
        const game::SceneObject& own = *match->currentControllingObject;
        const auto isNear = [&](const game::driveCopCar* hunter) {
            return hunter->copInCar && !hunter->driveAway &&
                   glm::distance(hunter->object().position(), own.position()) < near;
        };
        const auto hunters = seat.engine.scene.all<game::driveCopCar>();
        seat.mostHunters = std::max(seat.mostHunters, static_cast<int>(std::ranges::count_if(hunters, isNear)));
        seat.wantedFor += frameTime;
        if (const auto* health = own.get<game::healthManager>())
            seat.health = static_cast<float>(health->currentHealth) / static_cast<float>(health->maxHealth);
    } else if (seat.wantedFor > 0) {
        std::printf("%6.1f wanted for %3.0f s, hunted by %d at once, lost with %3.0f %% health\n", time, seat.wantedFor,
                    seat.mostHunters, 100 * seat.health);
        seat.wantedFor = 0;
        seat.mostHunters = 0;
    }
}

/// Prints where a role was lost, and how long it lay there until somebody took it.
void watchGround(const platform::Engine& engine, double time) {
    static std::map<int, double> lying;  // since when, by item
    std::set<int> now;
    for (const game::SceneObject* role : engine.scene.allTagged("wantedItem")) {
        const int id = role->get<game::wantedItem>()->itemID;
        now.insert(id);
        if (lying.try_emplace(id, time).second)
            std::printf("%6.1f a role lies at %.0f, %.0f\n", time, role->position().x, role->position().z);
    }
    std::erase_if(lying, [&](const auto& role) {
        if (!now.contains(role.first)) std::printf("%6.1f it is taken after %.0f s\n", time, time - role.second);
        return !now.contains(role.first);
    });
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 6)
        return std::fprintf(stderr,
                            "playMatch FOLDER PLAYERS FROM TO EVERY [...]; the head of its source tells more\n"),
               2;
    const std::string folder = arguments[1];
    const int players = std::max(std::atoi(arguments[2]), 1);
    const double from = std::atof(arguments[3]), to = std::atof(arguments[4]);
    const double every = std::max(std::atof(arguments[5]), 0.05);
    int delay = 50, seed = 1, language = 1, width = 1280, height = 720;
    for (int i = 6; i < count; ++i) {
        std::sscanf(arguments[i], "delay=%d", &delay), std::sscanf(arguments[i], "seed=%d", &seed);
        std::sscanf(arguments[i], "taalID=%d", &language), std::sscanf(arguments[i], "%dx%d", &width, &height);
    }

    MemoryHost host;
    host.weather = {.delay = delay / 1000.0, .jitter = 0.01, .loss = 0.01};
    std::vector<std::unique_ptr<Seat>> seats;
    for (int i = 0; i < players; ++i) {
        platform::Engine& engine = seats.emplace_back(std::make_unique<Seat>(host, seed + i))->engine;
        engine.device.setScreenSize(width, height);
        engine.store.set("taalID", language);
    }
    platform::Engine& first = seats[0]->engine;
    std::unique_ptr<platform::Window> window;
    if (folder != "-") {
        window = platform::Window::open({.width = width, .height = height, .visible = false}, first.device, first.log);
        if (!window) return 1;
        for (const auto& seat : seats) seat->renderer = std::make_unique<platform::Renderer>(seat->engine.stage);
    }

    bool saved = true;
    double next = from;
    for (double time = 0; time <= to; time += frameTime) {
        for (const auto& seat : seats) {
            host.pass(frameTime / static_cast<double>(seats.size()));
            seat->robot.play();
            seat->engine.frame(frameTime);
            watchRole(*seat, time);
        }
        watchGround(first, time);
        if (time < next) continue;
        next += every;
        std::printf("%6.1f", time);
        for (const auto& seat : seats) report(seat->engine);
        std::puts("");
        std::fflush(stdout);
        if (!window) continue;
        char name[32];
        std::snprintf(name, sizeof name, "/%06.2f.png", time);
        saved &= savePicture(seats, folder + name);
    }
    for (const auto& seat : seats) seat->renderer.reset();  // before the window that they draw with
    return saved ? 0 : 1;
}
