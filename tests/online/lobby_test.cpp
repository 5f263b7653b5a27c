#include "content/content.h"
#include "content/scenes/persistent.h"
#include "managers/dontDestroyV2.h"
#include "managers/gameGUI.h"
#include "managers/networkManagerRooms.h"
#include "managers/sharedSettings.h"
#include "online/chatManager.h"
#include "online/friendLinkHandler.h"
#include "online/partyMessages.h"
#include "online/setupFriendItem.h"
#include "onlineFixture.h"
#include "platform/widgets/text.h"

using namespace game;

namespace {

/// Games with the real lobby. There is no world behind it, so that many find room in one process.
class LobbyTest : public OnlineTest {
protected:
    void fill(Engine& game) override {
        content::addContent(game);
        game.store.set("tutCompleted", 1);
        game.store.set("mpRank", static_cast<int>(games.size() % 13));
        game.scene.define("gameSceneRoyale", [](Scene& scene) {
            content::addPersistentObjects(scene);
            scene.isMatch = true;
        });
        game.network.rooms.matchScenes = {"gameSceneRoyale"};
        game.scene.define("lobby", content::addPersistentObjects);
        game.scene.load("lobby");
    }

    Scene& scene(size_t game) { return games[game]->scene; }
    networkManagerRooms& lobby(size_t game) { return *onlinePart<networkManagerRooms>(scene(game)); }
    chatManager& chat(size_t game) { return *onlinePart<chatManager>(scene(game)); }
    const std::string& userID(size_t game) { return games[game]->network.userID; }

    void openLobbies(size_t count) {
        while (games.size() < count) addGame();
        seconds(0.5f);
        for (size_t i = 0; i < count; ++i) openLobby(i);
    }
    void openLobby(size_t game) {
        scene(game).find<dontDestroyV2>("networkManager")->connectToMultiplayer();
        ASSERT_TRUE(until([&] { return lobby(game).isInLobby() && chat(game).isConnected(); }));
    }
    SceneObject* widget(size_t game, const std::string& name) { return lobby(game).object().findNamed(name); }
    std::string text(size_t game, const std::string& name) {
        return widget(game, name)->getInChildren<platform::Text>(true)->text;
    }
    /// What a game shows of a room: each player's name, and whose models stand there.
    std::string board(size_t game) {
        std::string all;
        for (int slot = 0; slot < networkManagerRooms::slots; ++slot)
            if (!lobby(game).playerIDs[slot].empty())
                all += text(game, "itemName" + std::to_string(slot)) + ':' +
                       std::to_string(lobby(game).playerRanks[slot]) + ' ';
        return all;
    }
    void befriendAndInvite(size_t leader, size_t member) {
        chat(leader).addFriend(userID(member));
        ASSERT_TRUE(until([&] { return inviteButton(leader, member); }));
        chat(leader).invitePlayer(userID(member));
        ASSERT_TRUE(until([&] { return widget(member, "invitePanel")->isActive(); }));
        chat(member).acceptInvite();
        ASSERT_TRUE(until([&] { return lobby(member).inPartyByLeader; }));
    }
    bool inviteButton(size_t game, size_t guest) {
        for (auto* row : widget(game, "friendContentHolder")->allInChildren<setupFriendItem>(true))
            if (row->userID == userID(guest)) return row->priority == 0;
        return false;
    }
};

}  // namespace

TEST_F(LobbyTest, FourPlayersSeeTheSameRoom) {
    openLobbies(4);
    lobby(3).changeNickname("Zoë, the !fox?");
    for (size_t i = 0; i < 4; ++i) {
        lobby(i).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(i).isPlayingMultiplayer; }));
    }
    seconds(1);
    EXPECT_NE(board(0).find("Zoë the fox:4 "), std::string::npos) << board(0);
    for (size_t i = 1; i < 4; ++i) {
        EXPECT_EQ(board(i), board(0));
        EXPECT_EQ(lobby(i).levelID, lobby(0).levelID);
        EXPECT_EQ(lobby(i).myPosition, static_cast<int>(i));
        EXPECT_NE(text(i, "waitingInfo").find("game starting in"), std::string::npos);
    }
    lobby(0).leaveRoom();
    games[2].reset();  // a crash
    ASSERT_TRUE(until([&] { return rooms(1).players().size() == 2; }));
    EXPECT_EQ(board(1), board(3));
    EXPECT_EQ(text(1, "waitingInfo"), "waiting for players");
    ASSERT_TRUE(until([&] { return lobby(0).isInLobby(); }));
}

TEST_F(LobbyTest, EverybodyLearnsWhoIsWantedAndLoadsTheMatch) {
    openLobbies(5);
    for (size_t i = 0; i < 5; ++i) {
        lobby(i).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(i).isPlayingMultiplayer; }));
    }
    ASSERT_TRUE(until([&] { return !lobby(4).publicWantedIDs.empty(); }, 35));
    const int wanted = lobby(0).publicWantedIDs.at(0);
    games[static_cast<size_t>(wanted)].reset();  // he is gone before it begins: another takes his part
    const size_t witness = wanted == 4 ? 3 : 4;
    ASSERT_TRUE(until([&] { return scene(witness).isMatch; }, 20));
    seconds(0.5f);
    size_t wantedPlayers = 0;
    for (size_t i = 0; i < 5; ++i) {
        if (!games[i]) continue;
        EXPECT_EQ(scene(i).activeName(), "gameSceneRoyale");
        EXPECT_EQ(lobby(i).publicWantedIDs, lobby(witness).publicWantedIDs);
        EXPECT_EQ(lobby(i).playersAmount, 4);
        wantedPlayers += lobby(i).publicWantedIDs == std::vector<int>{lobby(i).myPosition};
    }
    EXPECT_EQ(wantedPlayers, 1u);
}

TEST_F(LobbyTest, APartyFollowsItsLeaderAndNoStranger) {
    openLobbies(4);
    befriendAndInvite(0, 1);
    befriendAndInvite(0, 2);
    seconds(0.5f);
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(text(i, "friend1Name"), games[1]->store.getText("guestName"));
        EXPECT_EQ(text(i, "friend2Name"), games[2]->store.getText("guestName"));
        EXPECT_EQ(widget(i, "btnRandom")->isActive(), i == 0) << "only the leader looks for a room";
    }

    const std::string stranger = userID(3);
    for (const std::string& order :
         {party::order("join", "5"), party::order("left", userID(0)), party::order("joinRegion", "us"),
          party::update({{userID(0), {}}}), party::acceptance({stranger, {}}), std::string("updateParty!!!!"),
          std::string("accept!"), std::string("leave"), std::string("!")})
        for (size_t i = 0; i < 3; ++i) games[3]->network.chat.send(userID(i), order);
    seconds(0.5f);
    EXPECT_TRUE(lobby(1).inPartyByLeader && lobby(2).inPartyByLeader);
    EXPECT_EQ(lobby(0).expectedUsers.size(), 3u);

    lobby(0).joinRandom();
    ASSERT_TRUE(until([&] { return rooms(0).players().size() == 3; }));
    EXPECT_EQ(lobby(2).levelID, lobby(0).levelID);
    lobby(0).leaveRoom();
    ASSERT_TRUE(until([&] { return !lobby(1).inPartyByLeader && !lobby(2).inPartyByLeader; }));
    EXPECT_TRUE(lobby(0).expectedUsers.empty());
}

TEST_F(LobbyTest, TellsWhyTheServiceIsGoneAndLeadsBack) {
    addGame().scene.load("gameScene");
    seconds(0.5f);
    scene(0).find<gameGUI>("mainGui")->openBR();
    ASSERT_TRUE(until([&] { return lobby(0).isInLobby(); }));
    EXPECT_FALSE(scene(0).findTagged("mainGui")->findNamed("menu")->isActive());
    lobby(0).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(0).isPlayingMultiplayer; }));
    for (server::LineId line = 1; line <= host.lineCount(); ++line) host.silence(line, true);
    ASSERT_TRUE(until([&] { return !lobby(0).isPlayingMultiplayer; }, 15));
    EXPECT_EQ(text(0, "multiplayerStatusInfo"), "The connection to the online service was lost.");
    ASSERT_TRUE(widget(0, "btnRandom")->isActive()) << "the same key leads back";
    lobby(0).joinRandom();
    EXPECT_TRUE(until([&] { return lobby(0).isInLobby(); }));

    lobby(0).disconnectFromMP();
    EXPECT_FALSE(lobby(0).object().isActive());
    EXPECT_TRUE(scene(0).findTagged("mainGui")->findNamed("menu")->isActive());
}

/// Longer than the rest: the quick tests leave it out.
class LobbySoak : public LobbyTest {};

TEST_F(LobbySoak, SixteenPlayersComeGoAndStart) {
    openLobbies(16);
    const auto join = [&](size_t game) {
        lobby(game).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(game).isPlayingMultiplayer; }));
    };
    const auto seeTheSame = [&](size_t count) {
        seconds(0.5f);
        std::string first;
        for (size_t i = 0; i < games.size(); ++i) {
            if (!games[i] || !rooms(i).isInRoom()) continue;
            EXPECT_EQ(rooms(i).players().size(), count);
            if (first.empty()) first = board(i);
            EXPECT_EQ(board(i), first);
        }
    };
    for (size_t i = 0; i < 15; ++i) join(i);
    seeTheSame(15);
    for (size_t leaver : {0, 7, 14}) lobby(leaver).leaveRoom();
    for (size_t crashed : {3, 9}) games[crashed].reset();
    seeTheSame(10);
    for (size_t back : {7, 0, 14}) join(back);
    seeTheSame(13);

    for (size_t i : {3, 9}) {  // they start the game anew
        addGame().random.reseed(100 + i);
        games[i] = std::move(games.back());
        games.pop_back();
        seconds(0.5f);
        openLobby(i);
    }
    for (size_t i : {3, 9, 15}) join(i);
    ASSERT_TRUE(until([&] { return scene(5).isMatch; }, 20)) << "a full room starts at once";
    seconds(0.5f);
    for (size_t i = 0; i < 16; ++i) {
        EXPECT_TRUE(scene(i).isMatch);
        EXPECT_EQ(lobby(i).publicWantedIDs.size(), 4u);
        EXPECT_EQ(lobby(i).publicWantedIDs, lobby(0).publicWantedIDs);
    }
}

TEST(FriendLinks, MakeFriendsOfThoseWhoseNumberTheyHold) {
    Engine engine;
    engine.scene.define("any", [](Scene& scene) { scene.makeTagged("links").add<friendLinkHandler>(); });
    engine.scene.load("any");
    engine.frame(0.02f);
    auto& links = *engine.scene.find<friendLinkHandler>("links");
    for (const char* link : {"hubcapheat://friend?Ann?12345678?3", "hubcapheat://friend?Ann again?12345678?3",
                             "hubcapheat://friend?Bo?1234567?3", "hubcapheat://friend?Cem?87654321?99", "x?", ""})
        links.onDeepLinkActivated(link);
    const std::vector<friendList::Friend> expected{{"12345678", "Ann", "3", "active"},
                                                   {"87654321", "Cem", "0", "active"}};
    EXPECT_EQ(friendList::all(engine.store), expected);
}
