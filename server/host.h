#pragma once

#include <cstddef>
#include <thread>

#include "platform/network/wire/endpoint.h"
#include "server/service.h"

namespace server {

struct HostOptions {
    int port = wire::defaultPort;  ///< 0: any free one
    bool onlyThisMachine = false;  ///< nobody else can reach it
    size_t lines = 4000;           ///< two for each player
    size_t linesPerAddress = 100;  ///< so that one machine can't take them all; a household or a class fits
    ServiceOptions service{};
};

/// The online service on this machine's network.
class Host : public Lines {
public:
    Host(const HostOptions& options, Directory& directory, platform::Log& log);

    bool stands() const { return endpoint_.stands(); }  ///< false: the port is taken
    int port() const { return endpoint_.port(); }
    void step();  ///< takes what has come in, then waits a little for more

    Service service;

    // --- for the service
    double now() const override;
    uint32_t addressOf(LineId line) const override { return endpoint_.addressOf(line); }
    void send(LineId to, const platform::Bytes& message, wire::Delivery delivery) override;
    void hangUp(LineId line) override;

private:
    platform::Endpoint endpoint_;
};

/// The host that a game runs for the windows of this machine, while the player has named no other.
class OwnHost {
public:
    /// Gives the port. Nothing happens when it runs already, or when another window runs one.
    int start(int port = wire::defaultPort);

private:
    std::jthread thread_;
};

}  // namespace server
