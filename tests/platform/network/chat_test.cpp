#include "platform/network/chat.h"

#include "onlineFixture.h"

using namespace platform;

namespace {

class Diary : public Component, public ChatEvents {
public:
    std::string text;
    void chatConnected() override { text += "connected "; }
    void chatDisconnected(const Ending&) override { text += "disconnected "; }
    void privateMessage(const std::string& from, const std::string& message) override {
        text += from.substr(7) + ':' + message + ' ';
    }
    void friendSeen(const wire::Presence& seen) override {
        text += seen.userID.substr(7) + (seen.isConnected ? '=' + std::to_string(seen.status) + seen.message : "gone") +
                ' ';
    }
};

class ChatTest : public OnlineTest {
protected:
    void fill(Engine& game) override {
        game.scene.define("lobby", [](Scene&) {});
        game.scene.load("lobby");
        game.frame(frameTime);
        game.network.chat.listeners.add(game.scene.makeTagged("diary").add<Diary>());
    }
    Chat& chat(size_t game) { return games[game]->network.chat; }
    std::string read(size_t game) {
        seconds(0.3f);
        return std::exchange(games[game]->scene.find<Diary>("diary")->text, {});
    }
};

}  // namespace

TEST_F(ChatTest, TellsOfFriendsAndCarriesTheirMessages) {
    for (int i = 0; i < 3; ++i) addGame(), chat(i).connect();
    EXPECT_EQ(read(0), "connected ");
    chat(1).setStatus(2, "Bob,3");
    read(1);
    chat(0).watch({"10000002", "10000009"});
    EXPECT_EQ(read(0), "2=2Bob,3 9gone ");
    chat(1).setStatus(6);
    EXPECT_EQ(read(0), "2=6Bob,3 ") << "the message stays";
    chat(1).setStatus(0, "");
    EXPECT_EQ(read(0), "2=0 ") << "appears offline, yet is there";

    chat(1).send("10000001", "invite");
    chat(1).send("10000002", "to myself");
    chat(1).send("10000009", "to nobody");
    EXPECT_EQ(read(0), "2:invite ");
    EXPECT_EQ(read(1), "2:to myself ");
    EXPECT_EQ(read(2), "connected ") << "it is nobody else's business";

    games[1].reset();
    EXPECT_EQ(read(0), "2gone ");
    chat(0).disconnect();
    EXPECT_EQ(read(0), "") << "he knows that he left";
    EXPECT_FALSE(chat(0).isConnected());
}

TEST_F(ChatTest, FriendsMeetInTheFirstRegionThatStands) {
    addGame().network.regions = {{"eu", "eu.test"}, {"us", "us.test"}};
    host.down = "eu.test";
    const auto settings = games[0]->network.settings.fetch();
    chat(0).connect();
    seconds(0.3f);
    ASSERT_TRUE(settings.ready()) << "the online mode would be closed";
    EXPECT_EQ(settings.value().origin, RemoteSettings::Origin::remote);
    EXPECT_FALSE(chat(0).isConnected()) << "the first one may only be slow";
    seconds(4);
    EXPECT_EQ(read(0), "connected ");

    host.down.clear();
    chat(0).connect();
    EXPECT_EQ(read(0), "connected ") << "the others come to the first region now";
}

TEST_F(ChatTest, FetchesTheSettingsOfTheService) {
    Engine& game = addGame();
    RemoteSettings& settings = game.network.settings;
    auto answer = settings.fetch();
    EXPECT_FALSE(answer.ready());
    seconds(0.3f);
    ASSERT_TRUE(answer.ready());
    EXPECT_EQ(answer.value().origin, RemoteSettings::Origin::remote);
    EXPECT_TRUE(answer.value().flag("mpenabled", false));
    EXPECT_EQ(answer.value().number("mproomsize", 0), 16);
    EXPECT_EQ(answer.value().text("mproomsize", "none"), "none") << "it is no text";
    EXPECT_EQ(answer.value().number("missing", 7), 7);

    answer = settings.fetch();
    host.silence();
    seconds(6);
    ASSERT_TRUE(answer.ready());
    EXPECT_EQ(answer.value().origin, RemoteSettings::Origin::cached);
    EXPECT_TRUE(answer.value().flag("mpenabled", false));

    game.network.regions.clear();
    EXPECT_EQ(settings.fetch().value().origin, RemoteSettings::Origin::builtIn) << "nobody hosts";
    settings.own = R"({"mpenabled": true})";
    EXPECT_EQ(settings.fetch().value().origin, RemoteSettings::Origin::remote);
}
