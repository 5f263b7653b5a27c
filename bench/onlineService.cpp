/*
 * Loads a real host over local sockets and measures the processor time of its thread. RunningHost
 * steps the service, while several Crowd threads dial in, seal their lines, join rooms and keep
 * sending poses that hold the time of sending. Once all players are in rooms, the counters are
 * reset and the benchmark only sleeps and reads clocks, with the load coming from the other
 * threads.
 */
#include <benchmark/benchmark.h>
#include <pthread.h>

#include <atomic>
#include <chrono>
#include <ctime>
#include <thread>

#include "platform/network/wire/endpoint.h"
#include "platform/network/wire/seal.h"
#include "server/host.h"

/// Full rooms on real sockets, each player moving and telling of it 20 times a second. The time is what one second of
/// this play costs the service's only thread: below a second it keeps up. `behind` is how old the oldest pose was when
/// somebody heard of it, in ms: up to 50 wait for the room's next message.
namespace {

using platform::Endpoint;
using platform::Seal;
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
    // Stands last, so that it starts when the host is complete and is stopped and joined before
    // the host goes.
    std::jthread thread{[this](const std::stop_token& stop) {
        while (!stop.stop_requested()) host.step();
    }};
    // Processor time of the host's thread alone, read from outside it. Time that the thread spends
    // blocked doesn't count, nor does the work of the crowds.
    double cpuTime() {
        clockid_t clock;
        pthread_getcpuclockid(thread.native_handle(), &clock);
        return secondsOf(clock);
    }
};

/// Plays for some of the players on a thread of its own, without any game. One thread for all would be slower than the
/// service.
class Crowd {
public:
    // Atomic, because the crowd's thread writes them while the benchmark's thread reads and resets
    // them.
    std::atomic<size_t> inRooms = 0, heard = 0, lost = 0;
    std::atomic<double> behind = 0;  // s

    Crowd(const server::Host& host, size_t first, size_t count) : host_(host) {
        thread_ = std::jthread([this, first, count](const std::stop_token& stop) {
            // Lets players in gradually: number 50 of this crowd is followed by another only when
            // 30 are in rooms. Meanwhile the thread has to keep hearing, or nobody's greeting
            // would go on.
            for (size_t i = 0; i < count; ++i) {
                add(first + i);
                while (i > inRooms + atTheDoor && !stop.stop_requested()) hear(), endpoint_.wait(0.001);
            }
            for (size_t turn = 0; !stop.stop_requested(); ++turn) {
                // A turn lasts a 25th of the pose interval and serves one of the 25 parts, so each
                // player speaks once per interval. At 20 poses a second that is a turn of 2 ms.
                const double next = host_.now() + wire::poseInterval / parts;
                move(turn % parts);
                // Listens at least once, even if sending has used up the whole turn.
                do hear(), endpoint_.wait(0.001);
                while (host_.now() < next);
            }
        });
    }

private:
    static constexpr size_t parts = 25;      // real players don't all speak in the same moment
    static constexpr size_t atTheDoor = 20;  // nor do they all come at once

    struct Player {
        size_t number = 0;
        Seal seal{Seal::End::game};
        // 0 until he has joined a room; move() and again() tell by it whether he is in one.
        int view = 0;
        // Neighbouring numbers share a room: the first `largestRoom` players are all in "0".
        std::string room() const { return std::to_string(number / wire::largestRoom); }
    };

    void add(size_t number) {
        const Endpoint::LineId line = endpoint_.dial(*Endpoint::find("127.0.0.1"), host_.port());
        players_.emplace(line, std::make_unique<Player>(Player{number}));
    }
    // Replaces a player whose line has ended by a new one with the same number, who therefore
    // heads for the same room with a fresh seal. He counts as lost only if he had been in a room;
    // otherwise neither counter changes.
    void again(Endpoint::LineId line) {
        const auto player = players_.extract(line);
        lost += player.mapped()->view > 0;
        inRooms -= player.mapped()->view > 0;
        add(player.mapped()->number);
    }
    void move(size_t part) {
        platform::MessageWriter writer;
        // The host's clock serves both ends, as all run in one process, so note() can subtract
        // this time directly. The 32 zero bytes only give the pose some size.
        writer(host_.now(), std::array<uint8_t, 32>{});
        const platform::Bytes pose = writer.take();
        for (const auto& [line, player] : players_)
            if (player->view && line % parts == part)
                say(line, wire::SendPoses{{{player->view, pose}}}, wire::Delivery::latest);
    }
    void hear() {
        // Empties the queue of events. A line goes through fixed stages: opened, it sends its half
        // of the seal; the first message received closes the seal and is answered with the hello;
        // from then on messages are unwrapped and decoded.
        while (const auto event = endpoint_.next()) {
            if (event->kind == Endpoint::Event::Kind::opened)
                endpoint_.send(event->line, players_.at(event->line)->seal.half(), wire::Delivery::ordered);
            if (event->kind == Endpoint::Event::Kind::ended) again(event->line);
            if (event->kind != Endpoint::Event::Kind::received) continue;
            Player& player = *players_.at(event->line);
            if (!player.seal.isClosed()) {
                player.seal.close(event->message);
                greet(event->line, player);
                continue;
            }
            const auto opened = player.seal.unwrap(event->message);
            if (!opened) continue;
            const auto notice = platform::decode<wire::Notice>(*opened);
            if (const auto* poses = std::get_if<wire::RoomPoses>(&*notice)) note(*poses);
            // Each player asks for the room before he joins it, as he can't know whether he is the
            // first. Ordered delivery keeps the two requests in this sequence.
            if (std::holds_alternative<wire::Welcome>(*notice)) {
                say(event->line, wire::CreateRoom{.room = player.room(), .party = {}});
                say(event->line, wire::JoinNamed{player.room()});
            }
            if (const auto* joined = std::get_if<wire::Joined>(&*notice)) {
                ++inRooms;
                // With a view above 0 he is included when move() next serves his part.
                player.view = joined->me * wire::viewsOfPlayer;
                say(event->line, wire::MakeObject{.view = player.view, .path = "car", .data = {}});
            }
        }
    }
    void note(const wire::RoomPoses& news) {
        // Counts messages, not poses: one message with the poses of several players adds 1.
        ++heard;
        for (const wire::Pose& pose : news.poses) {
            double sent;
            // Reads just the time that move() wrote first; the bytes after it are left alone.
            platform::MessageReader{pose.pose}(sent);
            behind = std::max(behind.load(), host_.now() - sent);
        }
    }
    void greet(Endpoint::LineId line, Player& player) {
        // One key serves all players of the process, so it is made once; they differ by user ID,
        // such as 10000007 for number 7.
        static const platform::Identity identity;
        wire::Hello hello{.userID = std::to_string(10'000'000 + player.number), .key = identity.key()};
        // Signed when all other fields are filled in, together with this line's seal, so the
        // signature belongs to this connection.
        hello.signature = identity.sign(wire::toSign(player.seal.line(), hello));
        say(line, hello);
    }
    void say(Endpoint::LineId line, const wire::Request& request, wire::Delivery way = wire::Delivery::ordered) {
        endpoint_.send(line, players_.at(line)->seal.wrap(platform::encode(request), way), way);
    }

    const server::Host& host_;
    Endpoint endpoint_{{.lines = 4000}};
    std::unordered_map<Endpoint::LineId, std::unique_ptr<Player>> players_;
    // Stands last, so that on destruction it is stopped and joined while the endpoint and the
    // players still exist.
    std::jthread thread_;
};

void fullRooms(benchmark::State& state) {
    const size_t players = static_cast<size_t>(state.range(0)) * wire::largestRoom;
    constexpr size_t threads = 4;
    // Declared before the crowds, which hold a reference to it and have to end first.
    RunningHost host;
    std::vector<std::unique_ptr<Crowd>> crowds;
    for (size_t i = 0; i < threads; ++i)
        crowds.push_back(std::make_unique<Crowd>(host.host, i * players / threads, players / threads));
    const auto all = [&](const auto& number) {
        size_t sum = 0;
        for (const auto& crowd : crowds) sum += number(*crowd);
        return sum;
    };
    const auto rest = [](double seconds) { std::this_thread::sleep_for(std::chrono::duration<double>(seconds)); };
    while (all([](Crowd& crowd) { return crowd.inRooms.load(); }) < players) rest(0.01);
    // Another second for the last arrivals to settle. Then `heard` and `behind` start from 0, so
    // that joining doesn't count in them, while `lost` covers the whole time.
    rest(1);

    double seconds = 0;
    for (const auto& crowd : crowds) crowd->heard = 0, crowd->behind = 0;
    for (auto unused : state) {
        const double before = host.cpuTime(), start = host.host.now();
        rest(1);
        // A sleep can take longer than asked, so the cost is divided by the time that really
        // passed: 0.51 s of work in 1.02 s is reported as 0.5 s.
        const double spent = host.host.now() - start;
        state.SetIterationTime((host.cpuTime() - before) / spent);
        seconds += spent;
    }
    const size_t heard = all([](Crowd& crowd) { return crowd.heard.load(); });
    // Messages with poses that one player heard per second, on average.
    state.counters["updates"] = static_cast<double>(heard) / static_cast<double>(players) / seconds;
    state.counters["lost"] = static_cast<double>(all([](Crowd& crowd) { return crowd.lost.load(); }));
    double behind = 0;
    for (const auto& crowd : crowds) behind = std::max(behind, crowd->behind.load());
    state.counters["behind"] = 1000 * behind;
}

}  // namespace

BENCHMARK(fullRooms)->Arg(20)->Arg(200)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);
