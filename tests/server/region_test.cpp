/*
 * Lets two hosts of one region, joined by a Redis that the fixture starts itself, serve games on
 * real sockets, and checks what players notice of it: shared counts, rooms and friends, and how
 * things go on when a host falls or Redis stops, hangs or wants a password. SetUp() starts both
 * hosts and waits until an onlooker hears of them; after that a test adds games with addGameAt()
 * and drives them through until() or wait().
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "platform/network/socketCarrier.h"
#include "server/realHosts.h"

using namespace platform;

namespace {

/// A Redis of the test's own. Debian's package for tools brings the program too, under another name.
class Redis {
public:
    // A host bound to port 0 gets a free port, and as a temporary it has let go of it before
    // start() runs. It borrows directory_ and log_, which must therefore stand above port_.
    Redis() : port_(server::Host({.port = 0, .onlyThisMachine = true}, directory_, log_).port()) { start(); }
    ~Redis() { stop(); }

    void start(const char* password = "") {
        process_ = fork();
        if (process_ != 0) return;
        const std::string port = std::to_string(port_);
        execl("/usr/bin/redis-check-rdb", "redis-server", "--port", port.c_str(), "--bind", "127.0.0.1", "--save", "",
              "--requirepass", password, "--logfile", "/dev/null", "--dir", "/tmp", static_cast<char*>(nullptr));
        // Reached if exec fails. The child must not go on as a second copy of the test program,
        // nor run its exit handlers.
        _exit(1);
    }
    void stop() {
        // To kill(), 0 and -1 mean whole groups of processes, and -1 is what a failed fork()
        // leaves here.
        if (process_ <= 0) return;
        kill(process_, SIGTERM);
        // Waiting for the end frees the port for the next start(); the 0 left behind makes a
        // second stop() do nothing.
        waitpid(std::exchange(process_, 0), nullptr, 0);
    }
    /// It stays, with its connections, and says nothing.
    void freeze(bool isFrozen) const { kill(process_, isFrozen ? SIGSTOP : SIGCONT); }
    std::string address() const { return "127.0.0.1:" + std::to_string(port_); }

private:
    Log log_;
    server::Directory directory_;
    int port_;  // was free a moment ago
    pid_t process_ = 0;
};

class RegionTest : public RealHostsTest {
protected:
    // Above the hosts, so that it outlives them when the fixture is torn down.
    Redis redis;
    std::unique_ptr<RunningHost> hosts[2];

    void SetUp() override {
        for (auto& host : hosts) start(host);
        ASSERT_TRUE(seesHosts(2));
    }
    /// Whether an onlooker in the same region hears of so many hosts.
    bool seesHosts(size_t count) {
        server::SharedDirectory onlooker(redis.address(), "eu", log);
        return until([&] {
            onlooker.update(clock.now());
            return onlooker.otherHosts() == count;
        });
    }
    void start(std::unique_ptr<RunningHost>& host) {
        // The address in the options names the port, so it has to be known before the host exists:
        // a short-lived host finds a free one.
        const int port = RunningHost().host.port();  // free again
        host = std::make_unique<RunningHost>(
            port,
            server::ServiceOptions{
                .region = "eu", .address = "127.0.0.1:" + std::to_string(port), .settings = R"({"mproomsize": 3})"},
            redis.address());
    }
    // Keeps the games running meanwhile, which a plain sleep would not.
    void wait(double seconds) {
        const double end = clock.now() + seconds;
        until([&] { return clock.now() > end; });
    }
    Engine& addGameAt(size_t host) { return addGame(hosts[host]->host.port()); }
    bool connect(Rooms& rooms) {
        rooms.connect();
        return until([&] { return rooms.isConnected(); });
    }

    Log log;
    SocketCarrier clock;
};

class Diary : public Component, public RoomEvents {
public:
    bool isRefused = false;
    void roomNotJoined(wire::JoinFailure) override { isRefused = true; }
};

class Ear : public Component, public ChatEvents {
public:
    std::string heard;
    wire::Presence seen;
    void privateMessage(const std::string& from, const std::string& text) override { heard = from + ": " + text; }
    void friendSeen(const wire::Presence& presence) override { seen = presence; }
};

template <class Listener>
Listener& listen(Engine& game) {
    game.scene.define("room", [](Scene& scene) { scene.makeTagged("listener").add<Listener>(); });
    game.scene.load("room");
    game.frame(0.001f);
    return *game.scene.find<Listener>("listener");
}

}  // namespace

TEST_F(RegionTest, PlayersOfSeveralHostsMeet) {
    Rooms& first = addGameAt(0).network.rooms;
    Rooms& second = addGameAt(1).network.rooms;
    Rooms& third = addGameAt(1).network.rooms;
    ASSERT_TRUE(connect(first) && connect(second) && connect(third));
    ASSERT_TRUE(until([&] { return first.playersOnline() == 3 && second.playersOnline() == 3; }));

    // He looks for a room, and is brought to the other host without noticing.
    first.create("7", {"10000001", "10000003"});
    ASSERT_TRUE(until([&] { return first.isInRoom(); }));
    ASSERT_TRUE(until([&] {
        // He may lose his connection on the way to the other host, so he asks again in each round
        // in which he is connected and still without a room.
        if (second.isConnected() && !second.isInRoom()) second.join("7");
        return first.players().size() == 2 && second.isInRoom();
    }));
    EXPECT_EQ(second.name(), "7");
    second.leave();
    ASSERT_TRUE(until([&] { return !second.isInRoom(); }));
    second.joinAny({}, "8");
    ASSERT_TRUE(until([&] { return second.isInRoom(); }));
    EXPECT_EQ(second.name(), "7") << "two would wait for each other on two hosts";

    // The third place is kept for another.
    Engine& strangersGame = addGameAt(1);
    strangersGame.network.userID = "10000009";
    Diary& diary = listen<Diary>(strangersGame);
    strangersGame.network.rooms.listeners.add(diary);
    ASSERT_TRUE(connect(strangersGame.network.rooms));
    strangersGame.network.rooms.joinAny();
    ASSERT_TRUE(until([&] { return diary.isRefused; }));
}

TEST_F(RegionTest, FriendsOnSeveralHostsSeeAndHearEachOther) {
    Ear* ears[2];
    for (size_t i = 0; i < 2; ++i) {
        Engine& game = addGameAt(i);
        ears[i] = &listen<Ear>(game);
        game.network.chat.listeners.add(*ears[i]);
        game.network.chat.connect();
    }
    Chat &first = games[0]->network.chat, &second = games[1]->network.chat;
    ASSERT_TRUE(until([&] { return first.isConnected() && second.isConnected(); }));
    first.watch({"10000002"});
    second.setStatus(2, "Bo,3");
    ASSERT_TRUE(until([&] { return ears[0]->seen.message == "Bo,3"; }));
    EXPECT_TRUE(ears[0]->seen.isConnected);
    first.send("10000002", "hello");
    EXPECT_TRUE(until([&] { return ears[1]->heard == "10000001: hello"; }));

    // A host that falls takes its players with it; one that comes anew learns of those who are there.
    hosts[1].reset();
    EXPECT_TRUE(until([&] { return !ears[0]->seen.isConnected; }));
    // Drops the second game, so ears[1] and second are no longer valid. The next game would get
    // 10000002 again, hence the number set by hand below.
    games.pop_back();
    start(hosts[1]);
    ASSERT_TRUE(seesHosts(2));
    Engine& late = addGameAt(1);
    late.network.userID = "10000003";
    late.network.rooms.connect();
    games[0]->network.rooms.connect();
    EXPECT_TRUE(until([&] { return late.network.rooms.playersOnline() == 2; }));
}

TEST_F(RegionTest, HostsAgreeAgainAfterEveryBreakOfTheirRedis) {
    Engine &stays = addGameAt(0), &leaves = addGameAt(1);
    Rooms &watcher = stays.network.rooms, &leaver = leaves.network.rooms;
    ASSERT_TRUE(connect(watcher));
    const struct {
        const char* what;
        std::function<void()> begin, end;
    } breaks[] = {
        {"it starts anew", [&] { redis.stop(); }, [&] { redis.start(); }},
        {"it wants a password", [&] { redis.stop(), redis.start("x"); }, [&] { redis.stop(), redis.start(); }},
        {"it hangs", [&] { redis.freeze(true); }, [&] { redis.freeze(false); }},
    };
    for (const auto& [what, begin, end] : breaks) {
        // Set anew in each round, for connecting can change the number, as it does for the thief
        // in the last test.
        leaves.network.userID = "10000002";
        ASSERT_TRUE(connect(leaver)) << what;
        leaver.create("7");
        ASSERT_TRUE(until([&] { return leaver.isInRoom() && watcher.playersOnline() == 2; })) << what;

        begin();
        wait(1);
        // He leaves host 1 while the news can't reach host 0, whose watcher must learn of it once
        // Redis answers again.
        leaver.disconnect();
        Engine& late = addGameAt(1);
        EXPECT_TRUE(connect(late.network.rooms)) << what << ": he plays all the same";
        games.pop_back();
        wait(0.5);
        end();
        EXPECT_TRUE(until([&] { return watcher.playersOnline() == 1; })) << what;

        // What was closed and left meanwhile is free for everybody on the other host.
        Engine& moved = addGameAt(0);
        moved.network.userID = "10000002";
        // A number goes with its key: without the leaver's key the game would be given another
        // number, and the check below would fail.
        moved.store.set("networkKey", leaves.store.getText("networkKey"));
        ASSERT_TRUE(connect(moved.network.rooms)) << what;
        EXPECT_EQ(moved.network.userID, "10000002") << what;
        moved.network.rooms.create("7");
        EXPECT_TRUE(until([&] { return moved.network.rooms.isInRoom(); })) << what;
        games.pop_back();
        EXPECT_TRUE(until([&] { return watcher.playersOnline() == 1; })) << what;
    }
}

/// Each of these would be enough to believe that the other host is gone.
TEST_F(RegionTest, HostsGoOnWithWhatTheyKnowWhileTheirRedisIsAway) {
    struct Region {
        Redis redis;
        Log log;
        server::SharedDirectory knows{redis.address(), "eu", log}, tells{redis.address(), "eu", log};
    } stopped, hanging, closed;
    // Asks the regions in turn and stops at the first that fails; in the long wait below this ends
    // the wait as soon as one forgets the user.
    const auto all = [&](auto&& holds) {
        for (Region* region : {&stopped, &hanging, &closed}) {
            region->knows.update(clock.now());
            region->tells.update(clock.now());
            if (!holds(*region)) return false;
        }
        return true;
    };
    const auto isKnown = [](Region& region) { return region.knows.user("10000001") != nullptr; };
    for (Region* region : {&stopped, &hanging, &closed})
        region->tells.post(server::news::User{.presence = {.userID = "10000001"}});
    ASSERT_TRUE(until([&] { return all(isKnown); }));

    stopped.redis.stop();
    hanging.redis.freeze(true);
    closed.redis.stop(), closed.redis.start("password");
    const double end = clock.now() + 12;
    EXPECT_TRUE(until([&] { return !all(isKnown) || clock.now() > end; }));
    EXPECT_TRUE(isKnown(stopped));
    EXPECT_TRUE(isKnown(hanging));
    EXPECT_TRUE(isKnown(closed));
    // A stopped process acts on SIGTERM only after SIGCONT, so without this the destructor would
    // wait in waitpid() forever.
    hanging.redis.freeze(false);
}

TEST_F(RegionTest, WhoIsSentToADeadHostComesBack) {
    Rooms& maker = addGameAt(1).network.rooms;
    Rooms& seeker = addGameAt(0).network.rooms;
    ASSERT_TRUE(connect(maker) && connect(seeker));
    maker.create("7");
    ASSERT_TRUE(until([&] { return maker.isInRoom() && seeker.playersOnline() == 2; }));
    wait(0.5);
    // Assigning an empty jthread stops and joins the old one but leaves the host and its sockets
    // in place, so no line is closed.
    hosts[1]->thread = {};  // it has crashed: nobody hears of it
    seeker.joinAny({}, "8");
    EXPECT_TRUE(until([&] { return seeker.isInRoom(); }));
    EXPECT_EQ(seeker.name(), "8");
}

TEST_F(RegionTest, ANumberBelongsToItsKeyOnEveryHostAndThePlayGoesOnWithoutRedis) {
    Rooms& owner = addGameAt(0).network.rooms;
    ASSERT_TRUE(connect(owner));
    Rooms& thief = addGameAt(1).network.rooms;
    // Same number, but another key: the thief gets in under a different number instead of being
    // turned away.
    games[1]->network.userID = games[0]->network.userID;
    ASSERT_TRUE(connect(thief));
    EXPECT_NE(games[1]->network.userID, games[0]->network.userID);
    thief.disconnect();

    redis.stop();
    owner.create("7");
    EXPECT_TRUE(until([&] { return owner.isInRoom(); }));
    redis.start();
    ASSERT_TRUE(seesHosts(2));
    games[1]->network.userID = "10000002";
    EXPECT_TRUE(connect(thief));
}
