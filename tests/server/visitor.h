#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/network/sealedLine.h"
#include "server/memoryHost.h"

/// Somebody who speaks the service's language, and may lie.
struct Visitor {
    MemoryHost& host;
    std::unique_ptr<platform::SealedLine> line = std::make_unique<platform::SealedLine>(host.dial({}));
    std::vector<platform::wire::Notice> heard{};

    void say(const platform::wire::Request& request) {
        line->send(platform::encode(request), platform::wire::Delivery::ordered);
    }
    /// The latest notice of a kind; none when there was none since the last question.
    template <class Notice>
    std::optional<Notice> hear() {
        host.pass(0.1);
        while (const auto message = line->receive())
            heard.push_back(*platform::decode<platform::wire::Notice>(message->bytes));
        std::optional<Notice> latest;
        for (const platform::wire::Notice& notice : heard)
            if (const auto* wanted = std::get_if<Notice>(&notice)) latest = *wanted;
        std::erase_if(heard,
                      [](const platform::wire::Notice& notice) { return std::holds_alternative<Notice>(notice); });
        return latest;
    }
    void greet(platform::wire::Hello hello, const platform::Identity& identity = platform::Identity()) {
        hear<platform::wire::Time>();  // until the line is sealed
        hello.key = identity.key();
        hello.signature = identity.sign(platform::wire::toSign(line->name(), hello));
        say(hello);
    }
    /// In a room with others: its number there.
    int enter(const std::string& userID, const std::string& room = "7") {
        greet({.userID = userID});
        say(platform::wire::JoinNamed{room});
        say(platform::wire::CreateRoom{.room = room, .party = {}});
        return hear<platform::wire::Joined>()->me;
    }
};
