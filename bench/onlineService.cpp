#include <benchmark/benchmark.h>
#include <pthread.h>

#include <atomic>
#include <chrono>
#include <ctime>
#include <thread>

#include "platform/network/wire/endpoint.h"
#include "server/host.h"

/// Full rooms on real sockets, each player moving and telling of it 20 times a second. The time is what one second of
/// this play costs the service's only thread: below a second it keeps up.
namespace {

using platform::Endpoint;
namespace wire = platform::wire;

double secondsOf(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

struct RunningHost {
    platform::Log log;
    server::Directory directory;
    server::Host host{{.port = 0, .onlyThisMachine = true}, directory, log};
    std::jthread thread{[this](const std::stop_token& stop) {
        while (!stop.stop_requested()) host.step();
    }};
    double cpuTime() {
        clockid_t clock;
        pthread_getcpuclockid(thread.native_handle(), &clock);
        return secondsOf(clock);
    }
};

/// Plays for everybody, without any game.
class Crowd {
public:
    explicit Crowd(int port) : port_(port) {}

    size_t inRooms = 0, heard = 0;

    void add(int player) {
        const Endpoint::LineId line = endpoint_.dial(*Endpoint::find("127.0.0.1"), port_);
        players_[line] = {player, std::to_string(player / wire::largestRoom)};
    }
    void hear() {
        while (const auto event = endpoint_.next()) {
            if (event->kind != Endpoint::Event::Kind::received) continue;
            ++heard;
            const auto notice = platform::decode<wire::Notice>(event->message);
            if (const auto* challenge = std::get_if<wire::Challenge>(&*notice)) greet(event->line, *challenge);
            if (std::holds_alternative<wire::Welcome>(*notice)) {
                say(event->line, wire::CreateRoom{.room = players_[event->line].room, .party = {}});
                say(event->line, wire::JoinNamed{players_[event->line].room});
            }
            if (const auto* joined = std::get_if<wire::Joined>(&*notice)) {
                ++inRooms;
                players_[event->line].view = joined->me * wire::viewsOfPlayer;
                say(event->line, wire::MakeObject{.view = players_[event->line].view, .path = "car", .data = {}});
            }
        }
    }
    /// One of so many parts of the players: real ones don't all speak in the same moment.
    void move(size_t part, size_t parts) {
        for (const auto& [line, player] : players_)
            if (line % parts == part)
                say(line, wire::SendPoses{{{player.view, platform::Bytes(40)}}}, wire::Delivery::latest);
    }
    void rest() const { endpoint_.wait(0.001); }

private:
    struct Player {
        int number = 0;
        std::string room{};
        int view = 0;
    };

    void greet(Endpoint::LineId line, const wire::Challenge& challenge) {
        static const platform::Identity identity;
        wire::Hello hello{.userID = std::to_string(10'000'000 + players_[line].number), .key = identity.key()};
        hello.signature = identity.sign(wire::toSign(challenge.nonce, hello));
        say(line, hello);
    }
    void say(Endpoint::LineId line, const wire::Request& request, wire::Delivery way = wire::Delivery::ordered) {
        endpoint_.send(std::span(&line, 1), platform::encode(request), way);
    }

    const int port_;
    Endpoint endpoint_{{.lines = 4000}};
    std::unordered_map<Endpoint::LineId, Player> players_;
};

void fullRooms(benchmark::State& state) {
    const size_t players = static_cast<size_t>(state.range(0)) * wire::largestRoom;
    RunningHost host;
    Crowd crowd(host.host.port());
    for (size_t i = 0; i < players; ++i) {
        crowd.add(static_cast<int>(i));
        if (i % 50 == 0) crowd.hear();
    }
    while (crowd.inRooms < players) crowd.hear(), crowd.rest();

    double seconds = 0;
    crowd.heard = 0;
    for (auto unused : state) {
        const double before = host.cpuTime(), start = host.host.now();
        constexpr size_t parts = 25;
        for (size_t turn = 0; turn < 20 * parts; ++turn) {
            crowd.move(turn % parts, parts);
            const double next = start + static_cast<double>(turn + 1) * wire::poseInterval / parts;
            do crowd.hear(), crowd.rest();
            while (host.host.now() < next);
        }
        const double spent = host.host.now() - start;  // the crowd, too, has only one thread, and may fall behind
        state.SetIterationTime((host.cpuTime() - before) / spent);
        seconds += spent;
    }
    state.counters["heard a second"] = static_cast<double>(crowd.heard) / static_cast<double>(players) / seconds;
}

}  // namespace

BENCHMARK(fullRooms)->Arg(20)->Arg(200)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);
