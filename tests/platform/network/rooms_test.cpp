#include "platform/network/rooms.h"

#include "onlineFixture.h"
#include "platform/network/networkView.h"

using namespace platform;

namespace {

/// A car as the rules of a match would have it: it tells where it is and what becomes of it.
class Lorry : public Component {
public:
    int health = 100, honks = 0;
    float place = 0;
    std::string paint, firstOwner;

    void onCreate() override {
        auto* view = get<NetworkView>();
        if (!view->data.empty()) paint = as<std::string>(view->data[0]);
        if (view->owner()) firstOwner = view->owner()->userID;
        view->takes("setHealth", MaySend::owner, *this, &Lorry::setHealth, Within{0, 100});
        view->takes("honk", MaySend::anyone, *this, &Lorry::honk, Within{0, 16});
        view->takes("wreck", MaySend::master, *this, &Lorry::wreck);
        view->writePose = [this](MessageWriter& pose) { pose(place); };
        view->readPose = [this](MessageReader& pose) { pose(place); };
    }
    void setHealth(const RoomPlayer&, int newHealth) { health = newHealth; }
    void honk(const RoomPlayer&, const std::string&) { ++honks; }
    void wreck(const RoomPlayer&) { health = 0; }
};

/// Writes down what it hears.
class Diary : public Component, public RoomEvents {
public:
    std::string text;
    void connected() override { text += "connected "; }
    void disconnected(const Ending& ending) override { text += "disconnected:" + ending.sentence; }
    void roomJoined() override { text += "joined "; }
    void roomNotJoined(wire::JoinFailure why) override {
        text += "failed" + std::to_string(static_cast<int>(why)) + ' ';
    }
    void roomLeft() override { text += "left "; }
    void playerEntered(const RoomPlayer& player) override { text += '+' + player.userID.substr(7) + ' '; }
    void playerLeft(const RoomPlayer& player) override {
        text += '-' + player.userID.substr(7) + (scene().all<Lorry>().empty() ? " " : "(lorry) ");
    }
    void masterChanged() override { text += "master" + engine().network.rooms.master()->userID.substr(7) + ' '; }
};

class RoomsTest : public OnlineTest {
protected:
    void fill(Engine& game) override {
        game.resources.add("lorry", [](SceneObject& root) { root.add<Lorry>(); });
        game.scene.define("lobby", [](Scene&) {});
        game.scene.define("match", [](Scene& scene) { scene.makeTagged("ground"); });
        game.network.rooms.matchScenes = {"lobby", "match"};
        game.network.rooms.playersObjects = game.network.rooms.roomsObjects = {{"lorry"}};
        game.scene.load("lobby");
        game.frame(frameTime);
        SceneObject& object = game.scene.makeTagged("diary");
        object.keepAcrossScenes();
        game.network.rooms.listeners.add(object.add<Diary>());
    }
    Lorry* lorry(size_t game) {
        const auto all = games[game]->scene.all<Lorry>();
        return all.empty() ? nullptr : all.front();
    }
    NetworkView& viewOf(size_t game) { return *lorry(game)->get<NetworkView>(); }
    std::string& diary(size_t game) { return games[game]->scene.find<Diary>("diary")->text; }
    std::string order(size_t game) {
        std::string ids;
        for (const RoomPlayer* player : rooms(game).players()) ids += player->userID.substr(7);
        return ids;
    }
};

}  // namespace

TEST_F(RoomsTest, ShowsEverybodyTheSamePlayersInTheOrderOfTheirComing) {
    host.weather = {.delay = 0.05, .jitter = 0.1, .loss = 0.1};
    meet(4);
    rooms(2).introduce("Cem", {{"rarity", 3}, {"priority", 0.25f}});
    seconds(3);  // some questions for the number of players are lost
    for (size_t i = 0; i < 4; ++i) {
        EXPECT_EQ(order(i), "1234");
        EXPECT_EQ(rooms(i).master()->userID, "10000001");
        EXPECT_EQ(rooms(i).me()->number, static_cast<int>(i) + 1);
        EXPECT_EQ(rooms(i).nextAfter(*rooms(i).players()[3])->number, 1);
        EXPECT_EQ(rooms(i).players()[2]->name, "Cem");
        EXPECT_EQ(rooms(i).players()[2]->properties.at("rarity"), Value(3));
        EXPECT_EQ(rooms(i).playersOnline(), 4);
    }
    rooms(0).leave();
    seconds(1);
    rooms(0).join("7");
    seconds(1);
    EXPECT_EQ(diary(1), "connected joined +3 +4 master2 -1 +1 ");
    EXPECT_EQ(order(0), "2341");
    EXPECT_EQ(order(3), "2341");
    EXPECT_EQ(rooms(0).player(3)->name, "Cem") << "he is introduced to those who come later too";
}

TEST_F(RoomsTest, FindsRoomsWithPlacesForAParty) {
    host.service.roomSize = 4;
    for (int i = 0; i < 6; ++i) addGame();
    for (size_t i = 0; i < 6; ++i) rooms(i).connect();
    games[5]->network.gameVersion = "501";
    seconds(1);
    const std::string leader = games[2]->network.userID, member = games[3]->network.userID;

    rooms(0).joinAny();
    seconds(0.3f);
    EXPECT_EQ(diary(0), "connected failed0 ") << "nothing is open yet";
    rooms(0).create("1");
    seconds(0.3f);
    rooms(1).create("1");
    seconds(0.3f);
    EXPECT_EQ(diary(1), "connected failed3 ") << "the name is taken";
    rooms(1).joinAny();
    seconds(0.3f);
    EXPECT_EQ(order(1), "12");

    rooms(2).joinAny({leader, member});  // the last two places: one taken, one kept
    seconds(0.3f);
    EXPECT_EQ(order(2), "123");
    rooms(4).joinAny();
    rooms(4).join("1");
    seconds(0.3f);
    EXPECT_EQ(diary(4), "connected failed0 failed2 ") << "the last place is kept";
    rooms(3).join("1");
    seconds(0.3f);
    EXPECT_EQ(order(3), "1234") << "for him";

    for (size_t i : {3, 2}) rooms(i).leave();
    seconds(0.3f);
    rooms(4).joinAny();
    seconds(0.3f);
    EXPECT_FALSE(rooms(4).isInRoom()) << "it was full, and has closed";
    seconds(60);
    rooms(2).joinAny({leader, member});
    seconds(0.3f);
    EXPECT_TRUE(rooms(2).isInRoom()) << "nothing has begun in it";
    rooms(0).expect(rooms(0).rules().expected, {leader});  // the other won't come back
    rooms(4).joinAny();
    seconds(0.3f);
    EXPECT_TRUE(rooms(4).isInRoom());
}

TEST_F(RoomsTest, SharesObjectsWithTheirOwnerDataAndPose) {
    meet(3);
    SceneObject* made = rooms(1).make("lorry", {1, 2, 3}, noRotation, {std::string("red")});
    ASSERT_TRUE(made);
    EXPECT_TRUE(isMine(*made));
    lorry(1)->place = 5;
    seconds(0.5f);
    for (size_t i : {0, 2}) {
        ASSERT_TRUE(lorry(i));
        EXPECT_FALSE(isMine(lorry(i)->object()));
        EXPECT_EQ(viewOf(i).id, viewOf(1).id);
        EXPECT_EQ(lorry(i)->paint, "red");
        EXPECT_EQ(lorry(i)->firstOwner, "10000002") << "known before its creation step";
        EXPECT_EQ(lorry(i)->object().position(), vec3(1, 2, 3));
        EXPECT_EQ(lorry(i)->place, 5);
    }
    rooms(1).remove(*made);
    seconds(0.2f);
    EXPECT_FALSE(lorry(0) || lorry(1) || lorry(2));

    rooms(1).make("lorry", vec3(1e38f), quat(0, 0, 0, 0));
    seconds(0.2f);
    EXPECT_LT(lorry(0)->object().position().x, 1e5f);
    EXPECT_EQ(lorry(0)->object().rotation(), noRotation);
    rooms(1).remove(lorry(1)->object());
    seconds(0.2f);

    games[0]->log.printFrom = static_cast<Log::Level>(3);
    rooms(0).playersObjects.clear();
    rooms(1).make("lorry", vec3(0));
    seconds(0.2f);
    EXPECT_FALSE(lorry(0)) << "nobody makes here what others may not";
    EXPECT_TRUE(lorry(2));

    Engine alone;
    fill(alone);
    SceneObject* offline = alone.network.rooms.make("lorry", vec3(0));
    EXPECT_TRUE(isMine(*offline));
    offline->get<NetworkView>()->callAll(&Lorry::honk, "x");
    EXPECT_EQ(offline->get<Lorry>()->honks, 0) << "nobody is there to hear it";
}

TEST_F(RoomsTest, TakesCallsOnlyFromThoseWhoMaySendThem) {
    meet(3);
    rooms(1).make("lorry", vec3(0));
    seconds(0.2f);
    viewOf(1).callAll(&Lorry::setHealth, 40);
    EXPECT_EQ(lorry(1)->health, 40) << "here at once";
    for (const auto& game : games) game->log.printFrom = static_cast<Log::Level>(3);
    viewOf(0).callAll(&Lorry::setHealth, 70);  // the master, but not the owner
    viewOf(2).callAll(&Lorry::wreck);          // neither
    seconds(0.2f);
    viewOf(1).callAll(&Lorry::setHealth, 101);  // more than it can have
    viewOf(1).callAll(&Lorry::honk, "longer than any horn");
    seconds(0.2f);
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(lorry(i)->health, 40);
        EXPECT_EQ(lorry(i)->honks, 0);
    }
    viewOf(0).callAll(&Lorry::wreck);
    viewOf(2).callMaster(&Lorry::honk, "once");
    viewOf(2).call(*rooms(2).player(2), &Lorry::honk, "twice");
    viewOf(0).callMaster(&Lorry::honk, "to himself");
    seconds(0.2f);
    for (size_t i = 0; i < 3; ++i) EXPECT_EQ(lorry(i)->health, 0);
    EXPECT_EQ(lorry(0)->honks, 2);
    EXPECT_EQ(lorry(1)->honks, 1);
    EXPECT_EQ(lorry(2)->honks, 0);
}

TEST_F(RoomsTest, GivesAnObjectToTheFirstWhoTakesIt) {
    meet(3);
    rooms(0).makeForRoom("lorry", vec3(0));
    seconds(0.2f);
    EXPECT_FALSE(isMine(lorry(0)->object())) << "the room's";
    int refused = 0;
    viewOf(1).take([&] { refused += 1; });
    viewOf(2).take([&] { refused += 10; });
    EXPECT_TRUE(isMine(lorry(1)->object()) && isMine(lorry(2)->object())) << "both may drive off";
    seconds(0.3f);
    const size_t winner = refused == 10 ? 1 : 2, loser = 3 - winner;
    EXPECT_TRUE(refused == 1 || refused == 10);
    EXPECT_TRUE(isMine(lorry(winner)->object()));
    EXPECT_FALSE(isMine(lorry(loser)->object()));
    EXPECT_EQ(viewOf(0).owner()->number, static_cast<int>(winner) + 1);

    games[winner].reset();  // it outlasts him
    seconds(0.5f);
    ASSERT_TRUE(lorry(loser));
    EXPECT_FALSE(viewOf(loser).owner());
    viewOf(loser).take({});
    seconds(0.3f);
    EXPECT_TRUE(isMine(lorry(loser)->object()));
}

TEST_F(RoomsTest, HoldsBackWhatFollowsTheOrderToLoad) {
    meet(3);
    rooms(0).loadScene("gameScene");
    seconds(0.2f);
    EXPECT_EQ(games[1]->scene.activeName(), "lobby") << "no scene of a match";
    rooms(0).loadScene("match");
    seconds(0.2f);
    EXPECT_EQ(games[1]->scene.activeName(), "lobby") << "nobody is ready for it";
    for (size_t i = 0; i < 3; ++i) rooms(i).expectsScene = true;
    rooms(0).loadScene("match");
    ASSERT_TRUE(until([&] { return games[0]->scene.activeName() == "match"; }));
    rooms(0).make("lorry", vec3(0));  // while the others still stand in the lobby, or just change over
    viewOf(0).callAll(&Lorry::setHealth, 9);
    seconds(0.5f);
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(games[i]->scene.activeName(), "match");
        ASSERT_TRUE(lorry(i)) << i;
        EXPECT_EQ(lorry(i)->health, 9);
    }
    rooms(0).loadScene("match");
    seconds(0.5f);
    EXPECT_TRUE(lorry(1)) << "it loads once";
}

TEST_F(RoomsTest, TellsOfALeaverBeforeHisObjectsGo) {
    meet(3);
    rooms(0).make("lorry", vec3(0));
    seconds(0.2f);
    host.silence(1, true);  // he loses the network
    seconds(4);
    EXPECT_EQ(diary(2), "connected joined ");
    ASSERT_TRUE(until([&] { return !lorry(2); }));
    EXPECT_EQ(diary(2), "connected joined master2 -1(lorry) ");
    EXPECT_EQ(diary(0), "connected joined +2 +3 disconnected:The connection to the online service was lost.");
    EXPECT_TRUE(lorry(0)) << "his own scene stays as it is";
    EXPECT_TRUE(isMine(lorry(0)->object()));

    diary(0).clear();
    rooms(0).connect();  // the network is back
    ASSERT_TRUE(until([&] { return rooms(0).isConnected(); }));
    rooms(0).join("7");
    seconds(0.3f);
    EXPECT_EQ(diary(0), "connected joined ");
    EXPECT_EQ(order(1), "231");
}

TEST_F(RoomsTest, LetsTheNextPlayerReplaceASilentMaster) {
    meet(3);
    rooms(0).make("lorry", vec3(0));
    seconds(0.2f);
    viewOf(0).writePose = {};
    rooms(1).makeMaster(*rooms(1).me());
    seconds(0.2f);
    EXPECT_EQ(rooms(2).master()->number, 1) << "he has just spoken";
    seconds(3);
    rooms(2).makeMaster(*rooms(2).me());
    seconds(0.2f);
    EXPECT_EQ(rooms(2).master()->number, 1) << "not the next";
    rooms(1).makeMaster(*rooms(1).me());
    seconds(0.2f);
    for (size_t i = 0; i < 3; ++i) EXPECT_EQ(rooms(i).master()->number, 2);
    rooms(1).makeMaster(*rooms(1).player(3));
    seconds(0.2f);
    EXPECT_TRUE(rooms(2).isMaster()) << "handed over";
}

TEST_F(RoomsTest, SaysWhyThereIsNoConnection) {
    addGame();
    rooms(0).connect();
    host.silence();
    seconds(10);
    EXPECT_EQ(diary(0), "disconnected:The online service does not answer.");
    diary(0).clear();
    rooms(0).connect();
    ASSERT_TRUE(until([&] { return rooms(0).isConnected(); }));
    EXPECT_EQ(diary(0), "connected ");
}

TEST_F(RoomsTest, GivesASecondGameOfOnePlayerAPassingNumber) {
    meet(1);
    Engine& second = addGame();
    second.store.set("networkKey", games[0]->store.getText("networkKey"));
    second.network.userID = games[0]->network.userID;
    rooms(1).connect();
    ASSERT_TRUE(until([&] { return rooms(1).isConnected(); }));
    EXPECT_NE(second.network.userID, games[0]->network.userID);
    EXPECT_TRUE(rooms(0).isConnected());
}

TEST_F(RoomsTest, WhoseNumberBelongsToSomebodyElseHasAlwaysTheSameOther) {
    meet(1);
    Engine& second = addGame();
    std::string other;
    for (int visit = 0; visit < 2; ++visit) {
        second.network.userID = games[0]->network.userID;
        rooms(1).connect();
        ASSERT_TRUE(until([&] { return rooms(1).isConnected(); }));
        EXPECT_NE(second.network.userID, games[0]->network.userID);
        if (visit > 0) {
            EXPECT_EQ(second.network.userID, other);
        }
        other = second.network.userID;
        rooms(1).disconnect();
        seconds(1);
    }
}

TEST_F(RoomsTest, HasOneClockForAll) {
    host.weather = {.delay = 0.05, .jitter = 0.03};
    meet(2);
    seconds(3);
    EXPECT_NEAR(rooms(0).now(), host.now(), 0.01);
    EXPECT_NEAR(rooms(1).now(), host.now(), 0.01);
}
