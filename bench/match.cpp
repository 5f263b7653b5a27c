/// What a match costs the game of one player, without graphics, while the others drive around him: a frame of his, and
/// what he sends and is sent. With one player he is alone in the same streets.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <memory>
#include <vector>

#include "matchPlayer.h"
#include "online/dontDestroyV2.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "platform/physics/physics.h"
#include "platform/render/camera.h"
#include "run/gameManager.h"
#include "server/memoryHost.h"
#include "services/sharedSettings.h"
#include "traffic/trafficManager.h"

namespace {

constexpr float frameTime = 1.0f / 60;  // s

// One player's whole game, with an engine and a robot of its own. The seats share only the host in
// memory, which carries what they send each other. The seed differs by seat, so the robots don't
// all act alike.
struct Seat {
    Seat(MemoryHost& host, uint64_t seed) : robot(engine, game::RobotPlayer::good, seed) {
        engine.log.printFrom = platform::Log::Level::error;
        engine.random.reseed(seed);
        engine.network.useCarrier(host);
        engine.network.regions = {{"test", "memory"}};
        game::loadLobby(engine);
    }
    template <class T>
    T& online() const {
        // The part is used without a check, so it has to exist already: Match asks for one only
        // after the lobby has loaded and had its frames.
        return *game::onlinePart<T>(engine.scene);
    }

    // Stands before the robot, which is constructed with it.
    platform::Engine engine;
    game::RobotPlayer robot;
};

/// One room. The first player is wanted, and everybody else would like to be where he is.
class Match {
public:
    // Declared before the seats, so that it outlives the engines that use it as their carrier.
    MemoryHost host;

    // Brings all players from the lobby into one running match. Each stage needs frames in
    // between, because requests and answers only travel while the host and the engines are
    // stepped.
    explicit Match(int players) {
        for (int i = 1; i <= players; ++i) seats_.push_back(std::make_unique<Seat>(host, i));
        frames(60);
        for (const auto& seat : seats_) {
            seat->engine.scene.find<game::dontDestroyV2>("networkManager")->connectToMultiplayer();
            // The police differ by role, and traffic by chance.
            seat->engine.scene.find<game::sharedSettings>("gameSettings")->disableLocalCops = true;
        }
        frames(60);
        // They join one after another, with 20 frames for each to get in before the next one asks.
        for (const auto& seat : seats_) {
            seat->online<game::networkManagerRooms>().joinRandom();
            frames(20);
        }
        auto& match = first().online<game::networkMainData>();
        // The first player makes himself the wanted one; then everybody is stepped until his game
        // says that the match is on. This wait has no limit.
        match.pickWanted({0});
        while (!match.isPlaying) frames(1);
        // Only the first player's traffic is switched off, as his are the frames that are timed.
        run(first()).find<game::trafficManager>("trafficManager")->maxTrafficActiveAmount.fill(0);
    }

    Seat& first() const { return *seats_.front(); }
    static game::gameManager& run(const Seat& seat) {
        return *seat.engine.scene.find<game::gameManager>("gameManager");
    }

    void frames(int count) {
        while (count-- > 0)
            for (const auto& seat : seats_) frame(*seat);
    }
    void frame(Seat& seat) {
        // Each seat moves the host's time on by its share, so a round of all seats adds one frame:
        // with 16 players, 16 times a sixteenth.
        host.pass(frameTime / static_cast<double>(seats_.size()));
        seat.engine.frame(frameTime);
    }
    /// The others gather around the first, who waits for them.
    void play() {
        for (size_t i = 1; i < seats_.size(); ++i) {
            const std::string& goal = first().engine.network.userID;
            // The goal is asked for anew each frame, through each player's own view of the match,
            // since the first one's position can change.
            seats_[i]->robot.prey = seats_[i]->online<game::networkMainData>().whereIs(goal);
            seats_[i]->robot.play();
        }
    }
    void othersFrame() {
        for (size_t i = 1; i < seats_.size(); ++i) frame(*seats_[i]);
    }
    /// Whoever has driven out of the first player's sight is put back into it.
    int gather() {
        // Returns how many cars the first player's camera saw, his own included if it was in view.
        // They are counted before anybody is moved, so a car that is put back counts from the next
        // call on.
        const auto screen = first().engine.scene.find<platform::Camera>("MainCamera")->frustum();
        int inSight = 0;
        for (const auto& seat : seats_) {
            game::SceneObject& own = *run(*seat).controlled();
            const bool isSeen = screen.touches(own.position(), 0);
            inSight += isSeen;
            // A car in sight gets no tries. Any other gets up to 30 random places and takes the
            // first that is in view and free; if none is, it stays where it was until the next
            // call.
            for (int tries = isSeen ? 0 : 30; tries > 0; --tries)
                if (const game::vec3 place = placeNearFirst(); screen.touches(place, 0) && isFree(place)) {
                    own.setPosition(place);
                    break;
                }
        }
        return inSight;
    }

private:
    game::vec3 placeNearFirst() {
        auto& random = first().engine.random;
        return run(first()).controlled()->position() +
               game::vec3(random.range(-12.0f, 12.0f), 0.2f, random.range(-12.0f, 12.0f));
    }
    bool isFree(const game::vec3& place) const {
        constexpr float room = 1.5f;  // units
        // The sphere's centre is 1.6 above the place and its radius 1.5, so it ends 0.1 above the
        // place and doesn't touch the ground there.
        return first().engine.physics.overlapSphere(place + game::vec3(0, room + 0.1f, 0), room).empty();
    }

    // Held by pointer, so that a seat keeps its address while the vector grows.
    std::vector<std::unique_ptr<Seat>> seats_;
};

// Only the first player's engine frame is timed. Passing the host's time, the others' frames and
// gathering the cars come after the clock has stopped, and the robots play before it starts.
void frameOfAMatch(benchmark::State& state) {
    Match match(static_cast<int>(state.range(0)));
    // Joining has already moved bytes, so the counts at this point are subtracted in the end.
    const size_t sent = match.host.sentBytes, taken = match.host.takenBytes;
    std::vector<double> times;  // ms
    int inSight = 0;
    for (auto _ : state) {
        match.play();
        const auto before = std::chrono::steady_clock::now();
        match.first().engine.frame(frameTime);
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - before;
        state.SetIterationTime(time.count());
        times.push_back(time.count() * 1000);
        match.host.pass(frameTime / static_cast<double>(state.range(0)));
        match.othersFrame();
        inSight += match.gather();
    }
    const auto frames = static_cast<double>(times.size());
    // Turns bytes into kB per second and player: 1200 frames are 20 s, which with 16 players gives
    // a divisor of 320,000. The two rates are therefore averages over all players.
    const double kilobytes = 1000 * frames * frameTime * static_cast<double>(state.range(0));
    std::ranges::nth_element(times, times.begin() + times.size() / 2);
    state.counters["median ms"] = times[times.size() / 2];
    state.counters["in sight"] = inSight / frames;
    state.counters["kB/s to him"] = static_cast<double>(match.host.sentBytes - sent) / kilobytes;
    state.counters["kB/s from him"] = static_cast<double>(match.host.takenBytes - taken) / kilobytes;
}

}  // namespace

BENCHMARK(frameOfAMatch)
    ->ArgName("players")
    ->Arg(1)
    ->Arg(16)
    ->Iterations(1200)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
