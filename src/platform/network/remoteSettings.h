#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/answer.h"
#include "platform/network/line.h"

namespace platform {

class Network;

/// Settings that the service gives to every game, such as whether the online mode is open.
class RemoteSettings {
public:
    enum class Origin { builtIn, cached, remote };
    struct Fetched {
        Origin origin = Origin::builtIn;
        std::string json;  ///< one object

        /// The fallback where the key is missing or holds something else.
        bool flag(std::string_view key, bool fallback) const;
        int number(std::string_view key, int fallback) const;
        std::string text(std::string_view key, std::string_view fallback) const;
    };

    explicit RemoteSettings(Network& network) : network_(network) {}

    Answer<Fetched> fetch();

    std::string own;  ///< what a game that hosts itself answers; empty: nothing

private:
    friend class Network;
    void receive();
    void finish(Fetched fetched);

    Network& network_;
    std::unique_ptr<Line> line_;
    double asked_ = 0;  // s
    Answer<Fetched> answer_;
};

}  // namespace platform
