#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "platform/engine.h"
#include "server/memoryHost.h"

/// Several games that meet on one online service, all in this process and on one clock. Each frame of a game is a
/// moment after its neighbour's, as with real players.
class OnlineTest : public testing::Test {
protected:
    static constexpr float frameTime = 1.0f / 60;  // s

    MemoryHost host;
    std::vector<std::unique_ptr<platform::Engine>> games;  // none: it has crashed

    /// What a game is made of: `content::addContent(game)` for the real one.
    virtual void fill(platform::Engine& game) = 0;

    platform::Engine& addGame() {
        platform::Engine& game = *games.emplace_back(std::make_unique<platform::Engine>());
        game.log.printFrom = platform::Log::Level::error;
        game.random.reseed(games.size());
        game.network.useCarrier(host);
        game.network.regions = {{"test", "memory"}};
        game.network.userID = std::to_string(10'000'000 + games.size());
        fill(game);
        return game;
    }
    platform::Rooms& rooms(size_t game) { return games[game]->network.rooms; }

    void frames(int count) {
        for (int i = 0; i < count; ++i)
            for (const auto& game : games) {
                host.pass(frameTime / static_cast<double>(games.size()));
                if (game) game->frame(frameTime);
            }
    }
    void seconds(float time) { frames(static_cast<int>(time / frameTime + 0.5f)); }
    template <class Condition>
    bool until(Condition&& holds, float atMost = 10) {
        for (float time = 0; time < atMost && !holds(); time += frameTime) frames(1);
        return holds();
    }

    /// That many games in one room, in the order of their numbers.
    void meet(size_t count) {
        while (games.size() < count) addGame();
        for (size_t i = 0; i < count; ++i) {
            rooms(i).connect();
            ASSERT_TRUE(until([&] { return rooms(i).isConnected(); }));
            i == 0 ? rooms(i).create("7") : rooms(i).join("7");
            ASSERT_TRUE(until([&] { return rooms(i).isInRoom(); }));
        }
        seconds(0.2f);
    }
};
