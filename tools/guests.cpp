// Players for whoever wants to try a match alone: `guests 7` joins on this machine, `guests 7 play.example.org` on
// another one. They look for a match, drive, flee and arrest, and look for the next one, until they are ended.
#include <chrono>
#include <cstdlib>
#include <iostream>
#include <memory>
#include <thread>
#include <vector>

#include "core/keys.h"
#include "matchPlayer.h"
#include "platform/network/wire/protocol.h"
#include "server/host.h"

int main(int count, char** words) {
    const int guests = count > 1 ? std::atoi(words[1]) : 3;
    const std::string address = count > 2 ? words[2] : "127.0.0.1";
    if (guests < 1 || guests >= platform::wire::largestRoom) {
        std::cerr << "guests NUMBER [ADDRESS]\n";
        return 1;
    }
    struct Guest {
        explicit Guest(int number) : player(engine, static_cast<uint64_t>(number)) {}
        platform::Engine engine;
        game::MatchPlayer player;
    };
    std::vector<std::unique_ptr<Guest>> all;
    for (int i = 1; i <= guests; ++i) {
        Guest& guest = *all.emplace_back(std::make_unique<Guest>(i));
        platform::Engine& engine = guest.engine;
        engine.log.printFrom = platform::Log::Level::error;
        engine.random.reseed(static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count()) + i);
        engine.network.regions = {{"", address}};
        engine.network.settings.own = server::defaultSettings();
        const int car = i % 8;
        engine.store.set(game::keys::selectedNumber, car);
        engine.store.set(game::keys::paint(0, car), 1 + 17 * i % 104);  // so that one can tell them apart
        game::loadLobby(engine);
    }

    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::duration<double> frame(1 / 30.0);
    for (auto last = Clock::now();;) {
        const auto now = Clock::now();
        const std::chrono::duration<float> lasted = now - std::exchange(last, now);
        for (const auto& guest : all) {
            guest->player.play();
            guest->engine.frame(lasted.count());
        }
        std::this_thread::sleep_until(now + std::chrono::duration_cast<Clock::duration>(frame));
    }
}
