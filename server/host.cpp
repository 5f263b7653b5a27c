#include "server/host.h"

#include <chrono>
#include <memory>

namespace server {

namespace {

constexpr double pause = 0.003;               // s between two looks at the lines
constexpr size_t longestMessage = 16 * 1024;  // bytes; the longest that a game sends makes an object
constexpr size_t mostWaiting = 256 * 1024;    // bytes; a match says less in all the time that a line may be silent

}  // namespace

Host::Host(const HostOptions& options, Directory& directory, platform::Log& log)
    : service(*this, directory, log, options.service),
      endpoint_({.port = options.port,
                 .isOpen = true,
                 .onlyThisMachine = options.onlyThisMachine,
                 .lines = options.lines,
                 .linesPerAddress = options.onlyThisMachine ? options.lines : options.linesPerAddress,
                 .longestMessage = longestMessage,
                 .mostWaiting = mostWaiting}) {}

void Host::step() {
    using Kind = platform::Endpoint::Event::Kind;
    const double end = now() + pause;
    while (now() < end) {  // however much comes in, the rooms go on
        const auto event = endpoint_.next();
        if (!event) break;
        if (event->kind == Kind::opened) service.opened(event->line);
        if (event->kind == Kind::received) service.received(event->line, event->message);
        if (event->kind == Kind::ended) service.ended(event->line);
    }
    service.update();
    endpoint_.wait(end - now());
}

double Host::now() const {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void Host::send(LineId to, const platform::Bytes& message, wire::Delivery delivery) {
    endpoint_.send(to, message, delivery);
}

void Host::hangUp(LineId line) {
    endpoint_.hangUp(line);
}

int OwnHost::start(int port) {
    if (thread_.joinable()) return port;
    struct Parts {
        platform::Log log;
        Directory directory;
        Host host;
        explicit Parts(int port) : host({.port = port, .onlyThisMachine = true}, directory, log) {}
    };
    auto parts = std::make_unique<Parts>(port);  // here, so that it can be reached when this returns
    if (!parts->host.stands()) return port;
    thread_ = std::jthread([parts = std::move(parts)](const std::stop_token& stop) {
        while (!stop.stop_requested()) parts->host.step();
    });
    return port;
}

}  // namespace server
