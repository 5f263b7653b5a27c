/*
 * Runs hosts on threads of their own and games on the test's thread, so that they talk over
 * sockets of this machine. A test starts a RunningHost, points games at its port with addGame()
 * and waits with until(), which gives the games their frames while it waits.
 */
#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "platform/engine.h"
#include "server/host.h"
#include "server/sharedDirectory.h"

/// Games and hosts on real sockets of this machine.
class RealHostsTest : public testing::Test {
protected:
    /// A host on a thread of its own, as in its own program.
    struct RunningHost {
        platform::Log log;
        std::unique_ptr<server::Directory> directory;
        server::Host host;
        // Last member: it starts when log, directory and host are built, and is stopped and joined
        // before they go.
        std::jthread thread{[this](const std::stop_token& stop) {
            while (!stop.stop_requested()) host.step();
        }};
        explicit RunningHost(int port = 0, server::ServiceOptions service = {}, const std::string& redis = "")
            : directory(redis.empty() ? std::make_unique<server::Directory>()
                                      : std::make_unique<server::SharedDirectory>(redis, service.region, log)),
              host({.port = port, .onlyThisMachine = true, .service = std::move(service)}, *directory, log) {}
    };

    std::vector<std::unique_ptr<platform::Engine>> games;

    platform::Engine& addGame(int port) {
        platform::Engine& game = *games.emplace_back(std::make_unique<platform::Engine>());
        game.log.printFrom = platform::Log::Level::error;
        // The new game is counted already, so the first one gets 10000001.
        game.network.userID = std::to_string(10'000'000 + games.size());
        if (port) game.network.regions = {{"test", "localhost:" + std::to_string(port)}};
        return game;
    }
    template <class Condition>
    bool until(Condition&& holds) {
        // Gives up after 20'000 rounds of at least 1 ms, so after 20 s or more.
        for (int i = 0; i < 20'000 && !holds(); ++i) {
            for (const auto& game : games) game->frame(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return holds();
    }
};
