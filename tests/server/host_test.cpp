/*
 * Takes games through real sockets: one test has two of them share a room, lose their host and
 * reach its successor, the other has two meet through hosts started on demand. Each step is
 * awaited with until before the next builds on it.
 */
#include "server/realHosts.h"

using namespace platform;

TEST_F(RealHostsTest, CarriesGamesOverRealSocketsAndLetsThemBackAfterAFall) {
    auto host = std::make_unique<RunningHost>();
    // Kept beyond the first host, as its successor must open the same port for both games to
    // return.
    const int port = host->host.port();
    Rooms& first = addGame(port).network.rooms;
    Rooms& second = addGame(port).network.rooms;
    const auto settings = games[0]->network.settings.fetch();
    for (Rooms* rooms : {&first, &second}) rooms->connect();
    ASSERT_TRUE(until([&] { return first.isConnected() && second.isConnected() && settings.ready(); }));
    EXPECT_EQ(settings.value().origin, RemoteSettings::Origin::remote);
    EXPECT_TRUE(settings.value().flag("mpenabled", false));

    first.create("7");
    ASSERT_TRUE(until([&] { return first.isInRoom(); }));
    second.introduce(std::string(200, 'n'), {});
    second.joinAny();
    ASSERT_TRUE(until([&] { return second.isInRoom() && first.players().size() == 2; }));
    EXPECT_EQ(first.players()[1]->name, std::string(200, 'n'));

    // Both games must notice the loss before the successor starts, or the last check could pass on
    // the old connections.
    host.reset();
    EXPECT_TRUE(until([&] { return !first.isConnected() && !second.isConnected(); }));
    host = std::make_unique<RunningHost>(port);
    for (Rooms* rooms : {&first, &second}) rooms->connect();
    EXPECT_TRUE(until([&] { return first.isConnected() && second.isConnected(); }));
}

TEST_F(RealHostsTest, WithoutAnAddressTheWindowsOfAMachineMeet) {
    const int port = RunningHost().host.port();  // free again
    std::array<server::OwnHost, 2> ownHosts;
    for (server::OwnHost& ownHost : ownHosts) {
        Network& network = addGame(0).network;
        // One port for both, but an OwnHost for each.
        network.hostHere = [&, port] { return ownHost.start(port); };
        network.rooms.connect();
    }
    Rooms& first = games[0]->network.rooms;
    Rooms& second = games[1]->network.rooms;
    ASSERT_TRUE(until([&] { return first.isConnected() && second.isConnected(); }));
    // Connections alone could lead to two separate hosts; a count of two shows a shared one.
    EXPECT_TRUE(until([&] { return first.playersOnline() == 2; }));
}
