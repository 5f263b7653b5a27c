/*
 * Runs several whole games against one host in simulated time and checks what each player sees of
 * lobby, party, friends, season pass and the start of a match. Most tests open the lobbies, act
 * through lobby(), chat() or the keys of one game, then let time pass with until(), seconds() or
 * frames() before they read the widgets of another. Crashes are played by destroying a game, lost
 * connections by silencing lines of the host, and ill-mannered players by a Visitor that speaks
 * the wire messages itself. Two shorter parts at the end test player values and friend links
 * without a host.
 */
#include <set>

#include "content/scenes/persistent.h"
#include "core/keys.h"
#include "heard.h"
#include "lobbyFixture.h"
#include "online/friendLinkHandler.h"
#include "online/friendList.h"
#include "online/lobbyPreviews.h"
#include "online/partyMessages.h"
#include "online/playerValue.h"
#include "online/podium.h"
#include "online/setupFriendItem.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "platform/widgets/textInput.h"
#include "progression/battlePassManager.h"
#include "progression/passRewardBtn.h"
#include "progression/rubyCurve.h"
#include "server/visitor.h"
#include "services/inputReminder.h"
#include "services/inputRouter.h"
#include "services/sharedSettings.h"
#include "ui/gameGUI.h"
#include "ui/presentReveal.h"
#include "vehicles/vehicleTable.h"

using namespace game;

namespace {

/// The match itself has tests of its own: here it is an empty scene.
class LobbyTest : public LobbyFixture {
protected:
    // Defines the match scene with no more than the persistent objects. The tests wait for isMatch
    // to learn that a game has loaded it, so the flag has to be set here.
    void fill(Engine& game) override {
        LobbyFixture::fill(game);
        game.scene.define("gameSceneRoyale", [](Scene& scene) {
            content::addPersistentObjects(scene);
            scene.isMatch = true;
        });
    }
    // Goes step by step, since each step needs news from the other game: the friend has to show as
    // free, the invitation has to arrive, and the acceptance has to be answered. A failed ASSERT
    // leaves this helper alone, and the test that called it goes on.
    void befriendAndInvite(size_t leader, size_t member) {
        chat(leader).addFriend(userID(member));
        ASSERT_TRUE(until([&] { return inviteButton(leader, member); }));
        chat(leader).invitePlayer(userID(member));
        ASSERT_TRUE(until([&] { return widget(member, "invitePanel")->isActive(); }));
        chat(member).acceptInvite();
        ASSERT_TRUE(until([&] { return lobby(member).inPartyByLeader; }));
        EXPECT_FALSE(widget(member, "invitePanel")->isActive());
    }
    // Passes over games that were reset. Their places in the list stay empty, so that the numbers
    // of the other players still hold after a crash.
    template <class Condition>
    bool all(Condition&& holds) {
        for (size_t i = 0; i < games.size(); ++i)
            if (games[i] && !holds(i)) return false;
        return true;
    }
    // Priority 0 is that of a friend who is free to be invited. A guest without a row in the list
    // counts as not invitable, which lets callers wait for the row to appear.
    bool inviteButton(size_t game, size_t guest) {
        for (auto* row : widget(game, "friendContentHolder")->allInChildren<setupFriendItem>(true))
            if (row->userID == userID(guest)) return row->priority == 0;
        return false;
    }
};

}  // namespace

// The order matters: the third player's choice is stored before his lobby opens, and the nickname
// is changed before anybody joins, so that both must travel with the first introduction.
TEST_F(LobbyTest, FourPlayersSeeTheSameRoom) {
    while (games.size() < 3) addGame();
    platform::Store& third = games[2]->store;
    third.set(keys::selectedRarity, static_cast<int>(keys::rare));
    third.set(keys::selectedNumber, 2);
    third.set(keys::selectedRarityPerson, static_cast<int>(keys::epic));
    third.set(keys::selectedNumberPerson, 3);
    openLobbies(4);
    Ears& ears = Ears::in(scene(0));
    lobby(3).changeNickname("Zoë, the_!fox?");
    for (size_t i = 0; i < 4; ++i) lobby(i).joinRandom();  // in the same moment
    seconds(1);
    // Comma, exclamation mark and question mark are gone from the nickname, while the space, the
    // underscore and the letter outside ASCII have stayed.
    EXPECT_NE(board(0).find(shownName(*games[0], "Zoë the_fox") + ":4 "), std::string::npos) << board(0);
    // Comparing with the first board is enough to show that all four agree, as the first one was
    // looked at by itself.
    for (size_t i = 1; i < 4; ++i) {
        EXPECT_EQ(board(i), board(0));
        EXPECT_EQ(lobby(i).levelID, lobby(0).levelID);
        EXPECT_EQ(lobby(i).myPosition, static_cast<int>(i));
        EXPECT_NE(text(i, "waitingInfo").find("game starting in"), std::string::npos);
    }
    for (size_t slot = 0; slot < 4; ++slot) {
        const std::string number = std::to_string(slot);
        // Looks at the opacity too: a card with the right picture could still be faded out.
        const auto isSprite = [&](const std::string& widget, const std::string& sprite) {
            const auto& image = *this->widget(0, widget + number)->get<platform::SpriteImage>();
            return image.sprite == games[0]->interface.sprites.find(sprite) && image.colour.a == 1;
        };
        EXPECT_TRUE(isSprite("mainImage", slot == 0 ? "card.mine" : "card")) << slot;
        const int rank = games[slot]->store.getInt("mpRank");
        EXPECT_TRUE(isSprite("itemRank", "rank." + std::to_string(rank))) << slot;
        EXPECT_EQ(widget(0, "itemName" + number)->get<platform::Text>()->colour,
                  networkManagerRooms::getRankColor(rank));
        // Compares what the first player holds of each one with what that player says of himself,
        // so a field lost on the way would show.
        EXPECT_EQ(*lobby(0).playerWith(userID(slot)), lobby(slot).myValue()) << slot;
    }
    EXPECT_EQ(lobby(0).playerWith(userID(2))->number, 2) << "he has chosen another car";
    EXPECT_EQ(lobby(0).playerWith(userID(2))->numberChar, 3);
    EXPECT_TRUE(ears.heard("playerJoin"));
    auto& models = *lobby(0).get<lobbyPreviews>();
    // Cards belong to the canvas and models to the 3D camera, so both are brought to screen points
    // before they are compared. Dividing by the scale of the canvas makes the 50 mean the same on
    // a tall, a very wide and a common screen.
    const auto expectModel = [&](const SceneObject& spot, const char* place) {
        for (const auto& [width, height] : {std::pair{720, 1280}, {2000, 700}, {1280, 720}}) {
            games[0]->device.setScreenSize(width, height);
            // The new screen size has to go through the layout before positions can be read.
            frames(3);
            const SceneObject& card = *widget(0, place);
            const auto& canvas = *card.getInParents<platform::Canvas>();
            const vec2 off = canvas.toScreen(card.position()) - vec2(models.mpCam->toScreen(spot.position()));
            EXPECT_LT(glm::length(off) / canvas.scale(), 50) << place << " at a width of " << width;
            EXPECT_FALSE(spot.children().empty()) << place;
        }
    };
    for (const int slot : {0, 3}) expectModel(*models.itemPos[slot], ("mainImage" + std::to_string(slot)).c_str());
    lobby(0).leaveRoom();
    ASSERT_TRUE(until([&] { return lobby(0).isInLobby(); }));
    expectModel(*models.single.vehicle, "playerPlace");
    // Destroys the game without a goodbye. The first player has left before, so two of the four
    // remain.
    games[2].reset();  // a crash
    ASSERT_TRUE(until([&] { return rooms(1).players().size() == 2; }));
    EXPECT_EQ(board(1), board(3));
    // The players from places 1 and 3 now fill the first two cards, and the last two have to be
    // blank.
    for (const char* left : {"itemName2", "itemName3"}) EXPECT_EQ(text(1, left), "");
    EXPECT_EQ(text(1, "waitingInfo"), "waiting for players");
}

// The fifth player comes in twice, each time after four more seconds. His text has to match that
// of somebody who was there from the start, so the time can't be counted from his own arrival.
TEST_F(LobbyTest, WhoeverComesLateReadsHowMuchTimeIsLeft) {
    constexpr size_t late = 4;
    openLobbies(5);
    for (size_t i = 0; i < late; ++i) lobby(i).joinRandom();
    for (const char* time : {"the first time", "when he comes back"}) {
        seconds(4);
        lobby(late).joinRandom();
        ASSERT_TRUE(until([&] { return rooms(late).players().size() == games.size(); })) << time;
        EXPECT_TRUE(until([&] { return text(late, "waitingInfo") == text(0, "waitingInfo"); }, 2)) << time;
        EXPECT_NE(text(0, "waitingInfo").find("game starting in"), std::string::npos);
        lobby(late).leaveRoom();
        ASSERT_TRUE(until([&] { return lobby(late).isInLobby(); }));
    }
}

/// Two strangers have come first, and are alive. One never begins, the other draws lots and lets nobody load.
TEST_F(LobbyTest, AMasterWhoKeepsTheOthersWaitingIsReplaced) {
    constexpr int viewOfMatch = 1;
    Visitor strangers[]{{host}, {host}};
    for (int i = 0; i < 2; ++i) {
        strangers[i].greet({.gameVersion = "1", .userID = std::to_string(20'000'000 + i)});
        // The strangers join one after the other and before any lobby opens, which puts them ahead
        // of the real players in the room.
        strangers[i].say(platform::wire::JoinAny{.party = {}, .newRoom = "7"});
        ASSERT_TRUE(strangers[i].hear<platform::wire::Joined>());
    }
    openLobbies(4);
    for (size_t i = 0; i < 4; ++i) lobby(i).joinRandom();
    for (int turn = 0; turn < 70 && !scene(0).isMatch; ++turn) {
        strangers[0].say(platform::wire::Call{.view = viewOfMatch, .operation = "nothing", .arguments = {}});
        strangers[1].say(platform::wire::Call{
            .view = viewOfMatch, .operation = "pickWantedLocal", .arguments = {std::vector<int>{3}}});
        seconds(1);
    }
    for (size_t i = 0; i < 4; ++i) EXPECT_TRUE(scene(i).isMatch) << i;
}

// The players join one at a time, so that the place in the room equals the index of the game. The
// test relies on it when it uses the wanted place to pick a game.
TEST_F(LobbyTest, EverybodyLearnsWhoIsWantedAndLoadsTheMatch) {
    openLobbies(5);
    Ears& ears = Ears::in(scene(0));
    for (size_t i = 0; i < 5; ++i) {
        lobby(i).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(i).isPlayingMultiplayer; }));
    }
    ASSERT_TRUE(until([&] { return !lobby(4).publicWantedIDs.empty(); }, 35));
    const int wanted = lobby(0).publicWantedIDs.at(0);
    // A player who is not wanted, as the wanted one is destroyed later on. That is game 4, or game
    // 3 if 4 itself was drawn.
    const size_t witness = wanted == 4 ? 3 : 4;
    const auto places = [&] {
        std::vector<vec3> all;
        for (const auto& spot : lobby(witness).get<lobbyPreviews>()->itemPos) all.push_back(spot->localPosition());
        return all;
    };
    // Kept until the end of the test. The spots are moved for the start of the match and have to
    // be back where they were when the witness returns.
    const std::vector<vec3> before = places();
    seconds(0.8f);  // all cards are turned
    // Under each spot the vehicle is the first child and the person the second.
    const auto model = [&](int slot, size_t part) -> SceneObject& {
        return *lobby(0).get<lobbyPreviews>()->itemPos[slot]->children().at(part);
    };
    // Compares the shared material itself, so two players count as dressed alike when they use the
    // same one.
    const auto clothes = [&](int slot) {
        return model(slot, 1).getInChildren<platform::SkinnedRenderer>(true)->sharedMaterial();
    };
    for (int slot = 0; slot < 5; ++slot) {
        const bool isWanted = slot == wanted;
        const auto* card = widget(0, "mainImage" + std::to_string(slot))->get<platform::SpriteImage>();
        EXPECT_EQ(card->sprite, games[0]->interface.sprites.find(isWanted ? "card.wanted" : "card.police")) << slot;
        // Lights must be found on each car but the wanted one, hence the comparison of two truths
        // instead of two separate checks.
        EXPECT_EQ(model(slot, 0).findNamed("policeLights") == nullptr, isWanted) << slot;
        EXPECT_EQ(clothes(slot) == clothes(wanted), isWanted) << slot;
        EXPECT_EQ(widget(0, "wantedBadge" + std::to_string(slot))->isActive(), isWanted) << slot;
    }
    EXPECT_TRUE(ears.heard("wantedSound"));
    // Each game turns its cards by itself, so the wait is for the last of them.
    ASSERT_TRUE(until([&] { return all([&](size_t i) { return widget(i, "selectedCard")->isActive(); }); }, 5));
    EXPECT_TRUE(ears.heard("policeSirenSound"));
    for (size_t i = 0; i < 5; ++i) {  // each reads what he has become
        const bool isWanted = static_cast<int>(i) == wanted;
        EXPECT_EQ(widget(i, "selectedImage")->get<platform::SpriteImage>()->sprite,
                  games[i]->interface.sprites.find(isWanted ? "card.wanted" : "card.police"));
        EXPECT_EQ(widget(i, "selectedWanted")->isActive(), isWanted);
        EXPECT_EQ(widget(i, "selectedLE")->isActive(), !isWanted);
        EXPECT_EQ(text(i, "selectedName"), games[i]->store.getText("guestName"));
        EXPECT_EQ(widget(i, "selectedRank")->get<platform::SpriteImage>()->sprite,
                  games[i]->interface.sprites.find("rank." + std::to_string(lobby(i).myValue().mpRank)));
        EXPECT_FALSE(widget(i, "mainImage0")->isActive()) << "the others' cards lie over his own";
        const auto& models = *lobby(i).get<lobbyPreviews>();
        // Of the five models one is left, that of the player himself. The others would show behind
        // his own card.
        for (int slot = 0; slot < 5; ++slot)
            EXPECT_EQ(models.itemPos[slot]->children().empty(), slot != static_cast<int>(i)) << slot;
    }
    games[static_cast<size_t>(wanted)].reset();  // he is gone before it begins: another takes his part
    ASSERT_TRUE(until([&] { return scene(witness).isMatch; }, 20));
    seconds(0.5f);
    // Four players are left and they agree on the list. Counting those whose own place is the
    // whole list shows that the role went to exactly one who is still there.
    size_t wantedPlayers = 0;
    for (size_t i = 0; i < 5; ++i) {
        if (!games[i]) continue;
        EXPECT_EQ(scene(i).activeName(), "gameSceneRoyale");
        EXPECT_EQ(lobby(i).publicWantedIDs, lobby(witness).publicWantedIDs);
        EXPECT_EQ(lobby(i).playersAmount, 4);
        wantedPlayers += lobby(i).publicWantedIDs == std::vector<int>{lobby(i).myPosition};
    }
    EXPECT_EQ(wantedPlayers, 1u);

    // The same steps as after a real match: the connection is closed for the end of the game, the
    // menu is asked for, and then the scene that holds the lobby is loaded.
    lobby(witness).disconnectOnGameOver();  // back from it he finds a room like the first one
    lobby(witness).openMenu(true);
    scene(witness).load("transitionScene");
    ASSERT_TRUE(until([&] { return lobby(witness).isInLobby(); }));
    lobby(witness).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(witness).isPlayingMultiplayer; }));
    for (const char* part : {"lobbyRoom", "bgRoomLobby", "waitingInfo", "mainImage0"})
        EXPECT_TRUE(widget(witness, part)->isActive()) << part;
    for (const char* part : {"selectedImage", "selectedCard"}) EXPECT_FALSE(widget(witness, part)->isActive()) << part;
    EXPECT_EQ(places(), before) << "his car stands among the others' cards";
}

// Plays the podium twice in one scene, so that whatever the first time leaves behind would spoil
// the second. A score of 5000 makes 20000 / 2000 = 10 rubies, one of 1000 makes 16000 / 2000 = 8.
TEST_F(LobbyTest, ThePodiumPaysEachMatchByItself) {
    openLobbies(1);
    games[0]->device.setScreenSize(720, 1280);  // sees most of the way up
    auto& scores = *onlinePart<matchScores>(scene(0));
    auto& best = *onlinePart<podium>(scene(0));
    for (const int score : {5000, 1000}) {
        SCOPED_TRACE(score);
        // The amount is read anew in each round, because the first round has already added to it.
        const int before = games[0]->store.getInt("freeRubyAmount"), total = score + 15000, won = total / 2000;
        scores.myScore = score;
        scores.isFinal = true;
        best.moveUpPodiums();
        frames(2);
        EXPECT_FALSE(widget(0, "winnersCrown")->isActive()) << "nobody has risen yet";
        // A screen y below 0 lies under the lower edge, so no block is in sight before it rises.
        for (const auto& block : best.blocks) EXPECT_LT(best.eye->toScreen(block->position()).y, 0) << "seen too soon";
        ASSERT_TRUE(until([&] { return widget(0, "rubyPanel")->isActive(); }, 15));
        EXPECT_TRUE(widget(0, "winnersCrown")->isActive());
        // The sums run up, and are read once they have had time to reach the end.
        seconds(2.5f);
        EXPECT_EQ(text(0, "totalText"), std::to_string(total));
        EXPECT_EQ(text(0, "rubiesWon"), "+" + std::to_string(won));
        EXPECT_EQ(games[0]->store.getInt("freeRubyAmount"), before + won);
        // Nobody presses anything: the podium has to lead back to the lobby by itself.
        ASSERT_TRUE(until([&] { return lobby(0).isInLobby(); }, 10));
        EXPECT_FALSE(widget(0, "rubyPanel")->isActive());
    }
}

/// Somebody comes while the master closes the room; then the master falls silent just before the match should load.
TEST_F(LobbyTest, NobodyWaitsForEverAtTheStart) {
    constexpr size_t players = 5, late = 4;
    openLobbies(players);
    // The delay opens the gap that is tested here: the master has closed the room, but the word of
    // it is still under way.
    host.weather.delay = 0.1;
    for (size_t i = 0; i < late; ++i) {
        lobby(i).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(i).isPlayingMultiplayer; }));
    }
    ASSERT_TRUE(until([&] { return text(0, "waitingInfo") == "game starting in 0 seconds"; }, 35));
    // Places the late player inside that gap. The check on his wanted list below tells whether he
    // still came in, as the rest would mean little without it.
    seconds(0.35f);
    lobby(late).joinRandom();
    ASSERT_TRUE(until([&] { return !lobby(late).publicWantedIDs.empty(); }, 3)) << "he came too late for this test";
    for (size_t i = 0; i < late; ++i) EXPECT_EQ(board(i), board(late));

    seconds(3);
    // Lines count from 1. With five games the first five lines are one for each game, and the next
    // two belong to the first game, so the master's are 1, 6 and 7. His game goes on running, but
    // nothing of it gets through.
    for (size_t line : {size_t{0}, players, players + 1}) host.silence(static_cast<server::LineId>(line + 1), true);
    EXPECT_TRUE(until([&] { return scene(1).isMatch && scene(late).isMatch; }, 15));
}

/// The master is gone half-way through the count-down, and somebody comes in its last second.
TEST_F(LobbyTest, AMatchStartsInTimeOverBadLines) {
    constexpr size_t players = 6, master = 0, late = 5;
    openLobbies(players);
    // One message in five is lost and the others take between about 0.15 and 0.25 seconds, so
    // whatever the start depends on has to be repeated or confirmed.
    host.weather = {.delay = 0.2, .jitter = 0.05, .loss = 0.2};
    for (size_t i = 0; i < late; ++i) lobby(i).joinRandom();
    // A closing time above zero means that the count-down has begun.
    ASSERT_TRUE(until([&] { return rooms(late - 1).rules().closesAt > 0; }));
    seconds(15);
    games[master].reset();
    // The time is read from the second player's room, as the master is gone and the closing time
    // must have outlived him.
    ASSERT_TRUE(until([&] { return rooms(1).rules().closesAt - rooms(1).now() < 1; }, 20));
    lobby(late).joinRandom();
    EXPECT_TRUE(until([&] { return all([&](size_t i) { return scene(i).isMatch; }); }, 20));
    // Starts at 1, since the game of the master no longer exists.
    for (size_t i = 1; i < players; ++i) {
        EXPECT_EQ(rooms(i).players().size(), players - 1);
        EXPECT_EQ(lobby(i).publicWantedIDs, lobby(1).publicWantedIDs);
        EXPECT_EQ(lobby(i).playerIDs, lobby(1).playerIDs) << "places, by which they know one another";
    }
}

/// Frames that take too long count as shorter ones in each game.
TEST_F(LobbyTest, ABusyMachineCountsDownAsFast) {
    openLobbies(4);
    for (size_t i = 0; i < 4; ++i) lobby(i).joinRandom();
    seconds(1);
    constexpr float slowFrame = 0.25f;  // s
    const auto play = [&](float time) {
        for (float passed = 0; passed < time; passed += slowFrame)
            for (const auto& game : games) {
                // Four games share one slow frame of the host: each passes a quarter of it, so a
                // round of all four moves the host on by 0.25 seconds.
                host.pass(slowFrame / 4);
                game->frame(slowFrame);
            }
    };
    // With the first second this makes 28 seconds, at which nobody may be wanted yet. Four more
    // make 32, by which the roles must be drawn.
    play(27);
    EXPECT_TRUE(lobby(0).publicWantedIDs.empty());
    play(4);
    EXPECT_FALSE(lobby(0).publicWantedIDs.empty());
}

// Goes through the whole life of a party of three: it forms, withstands orders from outside, turns
// away a fourth, plays, breaks up, forms anew, and loses first a member and then its leader.
TEST_F(LobbyTest, APartyFollowsItsLeaderAndNoStranger) {
    openLobbies(4);
    befriendAndInvite(0, 1);
    befriendAndInvite(0, 2);
    seconds(0.5f);
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(text(i, "friend1Name"), games[1]->store.getText("guestName"));
        EXPECT_EQ(text(i, "friend2Name"), games[2]->store.getText("guestName"));
        EXPECT_EQ(widget(i, "btnRandom")->isActive(), i == 0) << "only the leader looks for a room";
        EXPECT_EQ(widget(i, "myName")->get<platform::TextInput>()->interactable, i == 0) << "it is the leader's name";
        EXPECT_EQ(widget(i, "friend2Name")->getInChildren<platform::Text>(true)->colour,
                  networkManagerRooms::getRankColor(3));
    }

    // Sends well-formed orders as well as broken ones, to the leader and to both members. They
    // name things a leader or a member could say, and what gives them away is the number they come
    // from.
    const std::string stranger = userID(3);
    for (const std::string& order :
         {party::order("join", "5"), party::order("left", userID(0)), party::order("joinRegion", "us"),
          party::update({{userID(0), {}}}), party::acceptance({stranger, {}}), std::string("updateParty!!!!"),
          std::string("accept!"), std::string("leave"), std::string("!")})
        for (size_t i = 0; i < 3; ++i) games[3]->network.chat.send(userID(i), order);
    seconds(0.5f);
    EXPECT_TRUE(lobby(1).inPartyByLeader && lobby(2).inPartyByLeader);
    EXPECT_EQ(lobby(0).expectedUsers.size(), 3u);

    // This invitation is a real one, yet three are already in. The answer has to tell him so, and
    // he must not be left waiting for a leader.
    chat(0).invitePlayer(stranger);
    ASSERT_TRUE(until([&] { return widget(3, "invitePanel")->isActive(); }));
    chat(3).acceptInvite();
    ASSERT_TRUE(until([&] { return widget(3, "messagePopup")->isActive(); }));
    EXPECT_EQ(text(3, "messageText"), "party is full");
    EXPECT_TRUE(lobby(3).teamLeaderID.empty());
    // Left open on purpose: it is accepted after the leader has started, which has to give another
    // answer than a full party.
    chat(0).invitePlayer(stranger);
    ASSERT_TRUE(until([&] { return widget(3, "invitePanel")->isActive(); }));

    lobby(0).joinRandom();
    ASSERT_TRUE(until([&] { return rooms(0).players().size() == 3; }));
    EXPECT_EQ(lobby(2).levelID, lobby(0).levelID);
    chat(3).acceptInvite();
    EXPECT_TRUE(until([&] { return text(3, "messageText") == "game already started"; }));
    // When the leader leaves the room, the party is over for the members too, though they still
    // stand in the room.
    lobby(0).leaveRoom();
    ASSERT_TRUE(until([&] { return !lobby(1).inPartyByLeader && !lobby(2).inPartyByLeader; }));
    EXPECT_TRUE(lobby(0).expectedUsers.empty());
    for (const char* status : {"offline", "online"}) {  // he decides for himself again
        chat(0).changeMyStatus();
        EXPECT_EQ(text(0, "statusButton"), status);
    }

    // The members have to leave the room first, because someone who plays doesn't show as free to
    // be invited.
    for (const size_t member : {1, 2}) lobby(member).leaveRoom();
    for (const size_t member : {1, 2}) befriendAndInvite(0, member);
    games[1].reset();  // a crash
    EXPECT_TRUE(until([&] { return lobby(0).expectedUsers == std::vector{userID(0), userID(2)}; }));
    // The one who is left moves up from the second place to the first.
    EXPECT_TRUE(until([&] { return text(2, "friend1Name") == games[2]->store.getText("guestName"); }));
    // With the leader gone nobody can send the members an end of the party, so the game has to
    // find out by itself that he no longer answers.
    games[0].reset();
    EXPECT_TRUE(until([&] { return !lobby(2).inPartyByLeader; }));
    EXPECT_EQ(text(2, "messageText"), "party canceled");
    EXPECT_TRUE(widget(2, "messagePopup")->isActive());
}

/// He goes over to somebody who has friends of his own.
TEST_F(LobbyTest, AMemberMayChangeThePartyAndHisFriendsSeeWhereHeIs) {
    constexpr size_t leader = 0, loyal = 1, fickle = 2, other = 3;
    openLobbies(4);
    chat(other).addFriend(userID(fickle));
    ASSERT_TRUE(until([&] { return inviteButton(other, fickle); }));
    befriendAndInvite(leader, loyal);
    befriendAndInvite(leader, fickle);
    // Being in a party must reach friends outside of it as well, or they would go on inviting him.
    EXPECT_TRUE(until([&] { return !inviteButton(other, fickle); })) << "he looks free";

    chat(loyal).invitePlayer(userID(other));
    chat(other).invitePlayer(userID(fickle));
    for (const size_t asked : {other, fickle})
        ASSERT_TRUE(until([&] { return widget(asked, "invitePanel")->isActive(); }));
    // One acceptance changes three players: the fickle one gets a new leader, the one who asked
    // becomes a leader and loses his own open invitation, and the old leader has one guest less.
    chat(fickle).acceptInvite();
    ASSERT_TRUE(until([&] { return lobby(fickle).inPartyByLeader; }));
    EXPECT_EQ(lobby(other).expectedUsers, (std::vector{userID(other), userID(fickle)}));
    EXPECT_FALSE(widget(other, "invitePanel")->isActive()) << "he leads a party by now";
    EXPECT_TRUE(until([&] { return lobby(leader).expectedUsers == std::vector{userID(leader), userID(loyal)}; }));
    seconds(0.2f);
    for (const size_t member : {leader, loyal}) EXPECT_EQ(text(member, "friend2Name"), "") << "he still stands there";
}

TEST_F(LobbyTest, FriendsComeBackByThemselves) {
    openLobbies(1);
    // The last line opened is the one of the chat, so its number equals the count of lines. The
    // rooms stay connected.
    host.silence(host.lineCount(), true);  // the chat's
    const auto isTold = [&] { return widget(0, "reconnectChatPanel")->isActive(); };
    ASSERT_TRUE(until(isTold, 15));
    EXPECT_TRUE(until([&] { return chat(0).isConnected() && !isTold(); }));
}

/// Each reads why, and under which number his friends find him.
TEST_F(LobbyTest, OnlyWhoHasThisVersionAndFindsRoomComesIn) {
    addGame();
    games[0]->store.set("setGuestName", 1);
    games[0]->store.set("guestName", "Zo!ë#");
    seconds(1);
    auto& settings = *scene(0).find<sharedSettings>("gameSettings");
    auto& entry = *scene(0).find<dontDestroyV2>("networkManager");
    const struct {
        bool isSupported;
        int limit;
        const char* shown;
    } cases[] = {{false, 10, "newVersionPanel"}, {true, 0, "serverFullPanel"}, {true, 10, "btnRandom"}};
    // A version that isn't supported, then a full service, then a way in. The limit of 0 is full
    // even with nobody there.
    for (const auto& [isSupported, limit, shown] : cases) {
        settings.versionMPSupported = isSupported;
        settings.playerLimit = limit;
        entry.connectToMultiplayer();
        seconds(1);
        for (const auto& other : cases) EXPECT_EQ(widget(0, other.shown)->isActive(), other.shown == shown) << shown;
        EXPECT_EQ(text(0, "myIDText"), "your id#  " + games[0]->store.getText("userID"));
        // The characters that party messages or links could not carry are dropped from the name,
        // and the letter outside ASCII stays.
        EXPECT_EQ(widget(0, "myName")->get<platform::TextInput>()->text(), "Zoë");
        // The last case stays connected. After the others the game leaves and gets time to take
        // its panels away before the next try.
        if (limit == 10 && isSupported) break;
        lobby(0).disconnectFromMP();
        seconds(2.5f);
    }
}

/// How many play there, as long as he is one of them; and the key that all is there for.
TEST_F(LobbyTest, CallsForAMatch) {
    openLobbies(1);
    const auto& players = *widget(0, "playersOnlineText");
    EXPECT_TRUE(players.isActive());
    EXPECT_EQ(text(0, "playersOnlineText"), " local# 1");
    const vec4 colour = players.getInChildren<platform::Text>(true)->colour;
    EXPECT_GT(colour.g, colour.r) << "there is room";
    // One player is online, so a limit of 1 is reached by himself alone. Nobody else has to join
    // for the colour to change.
    scene(0).find<sharedSettings>("gameSettings")->playerLimit = 1;
    const auto isRed = [&] {
        const vec4 now = players.getInChildren<platform::Text>(true)->colour;
        return now.r > 2 * now.g;
    };
    EXPECT_TRUE(until(isRed, 6)) << "nobody else finds room";
    const auto* key = widget(0, "btnRandom")->get<platform::SpriteImage>();
    std::set<platform::SpritePtr> faces;
    // Takes eight looks over 2.4 seconds. A set keeps each picture once, so a key that blinks
    // between two leaves exactly two.
    for (int i = 0; i < 8; ++i, seconds(0.3f)) faces.insert(key->sprite);
    EXPECT_EQ(faces.size(), 2u) << "it doesn't blink";
    // With a single game this is the line to its rooms.
    host.silence(2, true);
    ASSERT_TRUE(until([&] { return !lobby(0).isInLobby(); }, 15));
    EXPECT_FALSE(players.isActive());
}

/// A role that nobody takes comes to meet them.
TEST_F(LobbyTest, ALostRoleWidensWhileItLies) {
    openLobbies(1);
    lobby(0).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(0).isPlayingMultiplayer; }));
    const SceneObject& role = *rooms(0).makeForRoom("royale/wantedItem", vec3(0), platform::noRotation, {-5});
    const auto width = [&] { return role.child(0)->localScale().x; };
    seconds(1);
    const float first = width();
    seconds(8);
    EXPECT_EQ(width(), first);
    seconds(11);
    EXPECT_NEAR(width(), first + 1, 0.1f);
    seconds(40);
    EXPECT_EQ(width(), 5);
}

// Checks both ways out of the lobby: over the main menu, where the scene stays the same, and from
// the scene after a match, where another scene has to be loaded.
TEST_F(LobbyTest, TellsWhyTheServiceIsGoneAndLeadsBack) {
    addGame().scene.load("gameScene");
    seconds(0.5f);
    scene(0).find<gameGUI>("mainGui")->openBR();
    ASSERT_TRUE(until([&] { return lobby(0).isInLobby(); }));
    EXPECT_FALSE(scene(0).findTagged("mainGui")->findNamed("menu")->isActive());
    lobby(0).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(0).isPlayingMultiplayer; }));
    // Lines are numbered from 1 up to and including the count.
    for (server::LineId line = 1; line <= host.lineCount(); ++line) host.silence(line, true);
    ASSERT_TRUE(until([&] { return !lobby(0).isPlayingMultiplayer; }, 15));
    EXPECT_EQ(text(0, "multiplayerStatusInfo"), "The connection to the online service was lost.");
    ASSERT_TRUE(widget(0, "btnRandom")->isActive()) << "the same key leads back";
    lobby(0).joinRandom();
    EXPECT_TRUE(until([&] { return lobby(0).isInLobby(); }));

    // Here the lobby lies over the menu in the same scene, so leaving it hides one and shows the
    // other.
    lobby(0).disconnectFromMP();
    EXPECT_FALSE(lobby(0).object().isActive());
    EXPECT_TRUE(scene(0).findTagged("mainGui")->findNamed("menu")->isActive());

    scene(0).load("transitionScene");  // where the lobby stands after a match
    frames(2);
    openLobby(0);
    lobby(0).disconnectFromMP();
    EXPECT_TRUE(until([&] { return scene(0).activeName() == "gameScene"; }));
}

/// First he loses the rooms alone, then everybody loses everything.
TEST_F(LobbyTest, APartyLastsAsLongAsItsChat) {
    openLobbies(2);
    befriendAndInvite(0, 1);
    EXPECT_FALSE(widget(1, "btnRandom")->isActive());
    host.silence(5, true);
    // A member has no such key as a rule, since his leader looks for the room. Without a
    // connection he gets it, because it is also the key that leads back.
    ASSERT_TRUE(until([&] { return widget(1, "btnRandom")->isActive(); }, 15)) << "nothing leads him back";
    EXPECT_TRUE(lobby(1).inPartyByLeader);
    lobby(1).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(1).isInLobby(); }));
    EXPECT_FALSE(widget(1, "btnRandom")->isActive());
    EXPECT_EQ(text(1, "friend1Name"), games[1]->store.getText("guestName"));

    for (server::LineId line = 1; line <= host.lineCount(); ++line) host.silence(line, true);
    ASSERT_TRUE(until([&] { return !lobby(0).isInLobby() && !lobby(1).isInLobby(); }, 15));
    ASSERT_TRUE(until([&] { return widget(1, "messagePopup")->isActive(); }));
    EXPECT_FALSE(lobby(1).inPartyByLeader);
    for (size_t i : {0, 1}) lobby(i).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(0).isInLobby() && lobby(1).isInLobby(); }));
    // Both have to be free after they return: the leader must not wait for his old guest, nor the
    // guest for his old leader.
    EXPECT_TRUE(lobby(0).expectedUsers.empty());
    EXPECT_TRUE(widget(1, "btnRandom")->isActive());
}

// Follows one invitation after another to its end: crossed, declined, accepted late, and accepted
// when the one who sent it is gone.
TEST_F(LobbyTest, AnInvitationHoldsUntilItIsAccepted) {
    openLobbies(2);
    chat(0).invitePlayer(userID(1));
    chat(1).invitePlayer(userID(0));
    seconds(0.5f);
    // The text begins with his number, as there is no name for somebody who isn't in the list.
    EXPECT_EQ(text(1, "invitePanelText").find(userID(0)), 0u) << "he is no friend yet";
    for (size_t i : {0, 1}) chat(i).acceptInvite();  // each wants to follow the other
    seconds(0.5f);
    // Both have accepted at the same time, so neither leads. Each has to give up following, or
    // both would wait for an answer.
    for (size_t i : {0, 1}) EXPECT_TRUE(lobby(i).teamLeaderID.empty()) << "nobody waits for ever";

    chat(0).addFriend(userID(1));
    ASSERT_TRUE(until([&] { return inviteButton(0, 1); }));
    chat(0).openFriendsPanel();
    auto& row = *widget(0, "friendContentHolder")->getInChildren<setupFriendItem>(true);
    row.inviteById();
    seconds(0.5f);
    EXPECT_FALSE(row.object().findNamed("inviteBtn")->isActive());
    const auto& state = *row.object().findNamed("state")->getInChildren<platform::Text>(true);
    EXPECT_EQ(state.text, "invited");
    EXPECT_GT(state.colour.b, state.colour.r) << "as if he were away";
    widget(1, "invitePanel")->allInChildren<platform::Selectable>().back()->onUse();  // "decline"
    EXPECT_FALSE(widget(1, "invitePanel")->isActive());
    seconds(0.5f);
    // A refusal isn't passed on as such. The row shows him as invited until something new is heard
    // of him.
    EXPECT_FALSE(row.object().findNamed("inviteBtn")->isActive()) << "not before there is news of him";

    // Off and on again: two changes of his status are the news that makes him free to be invited.
    for (int i = 0; i < 2; ++i) chat(1).changeMyStatus();
    // The invitation has to outlast a visit of the leader to a room, since he is back in the lobby
    // when it is accepted.
    chat(0).invitePlayer(userID(1));
    lobby(0).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(0).isPlayingMultiplayer; }));
    lobby(0).leaveRoom();
    ASSERT_TRUE(until([&] { return lobby(0).isInLobby(); }));
    chat(1).acceptInvite();
    EXPECT_TRUE(until([&] { return lobby(1).inPartyByLeader; }));

    lobby(0).leaveRoom();
    ASSERT_TRUE(until([&] { return !lobby(1).inPartyByLeader; }));
    chat(0).invitePlayer(userID(1));
    seconds(0.5f);
    // The inviter is destroyed while his invitation is still open. Whoever accepts it then must
    // not be bound to him.
    games[0].reset();
    seconds(5);
    chat(1).acceptInvite();
    EXPECT_TRUE(until([&] { return lobby(1).teamLeaderID.empty(); })) << "who invited him is gone";
}

/// A stranger asks on and on. The player wants to find a match, and then to go with his friend.
TEST_F(LobbyTest, NobodyAcceptsAgainstHisWill) {
    openLobbies(2);
    scene(0).makeTagged("controllerManager").add<inputRouter>().hasUsedController = true;
    Visitor stranger{host};
    stranger.greet({.door = platform::wire::Door::chat, .userID = "20000000"});
    ASSERT_TRUE(stranger.hear<platform::wire::Welcome>());
    // Asks six times in about 1.8 seconds, then gives the first eight characters of the panel,
    // which are the number of whoever is asking. Empty means that no panel is shown.
    const auto shown = [&] {
        for (int i = 0; i < 6; ++i) stranger.say(platform::wire::SendPrivate{userID(0), "invite"}), seconds(0.3f);
        EXPECT_TRUE(games[0]->interface.selection.is(widget(0, "btnRandom")));
        return widget(0, "invitePanel")->isActive() ? text(0, "invitePanelText").substr(0, 8) : "";
    };
    EXPECT_EQ(shown(), "20000000");
    chat(1).invitePlayer(userID(0));
    // The friend waits behind the invitation in sight. If he replaced it, a refusal meant for the
    // stranger would hit him.
    EXPECT_EQ(shown(), "20000000") << "he may be about to say no";
    chat(0).declineInvite();
    EXPECT_EQ(shown(), userID(1));
    chat(0).acceptInvite();
    ASSERT_TRUE(until([&] { return lobby(0).inPartyByLeader; }));
    EXPECT_EQ(lobby(0).teamLeaderID, userID(1));
}

/// Somebody comes again and again under new numbers, to ask and to accept.
TEST_F(LobbyTest, StrangersKeepNoFriendAway) {
    openLobbies(2);
    chat(0).addFriend(userID(1));
    std::vector<std::unique_ptr<Visitor>> strangers;
    for (const std::string number : {"20000000", "20000001", "20000002", "20000003", "20000004"}) {
        Visitor& stranger = *strangers.emplace_back(new Visitor{host});
        stranger.greet({.door = platform::wire::Door::chat, .userID = number});
        ASSERT_TRUE(stranger.hear<platform::wire::Welcome>());
        // The acceptance answers an invitation that was never sent, so it must not lead to any
        // reply.
        for (const std::string& text : {party::acceptance({number, {}}), party::invitation()})
            stranger.say(platform::wire::SendPrivate{userID(0), text});
        seconds(0.3f);
        EXPECT_FALSE(stranger.hear<platform::wire::PrivateMessage>()) << "nobody has asked him";
    }
    // Lets the friend ask, then refuses everybody in turn and writes down who was shown.
    const auto refuseAll = [&] {
        chat(1).invitePlayer(userID(0));
        seconds(0.5f);
        std::string all;
        while (widget(0, "invitePanel")->isActive()) {
            all += text(0, "invitePanelText").starts_with("2000000") ? "stranger " : "friend ";
            // Two refusals in the same moment count as one. If the second took the next invitation
            // as well, a name would be missing from the list.
            for (int i = 0; i < 2; ++i) chat(0).declineInvite();  // the second one comes too soon to be for the next
            seconds(0.5f);
        }
        return all;
    };
    // The one already in sight stays there, the friend goes ahead of the strangers who wait, and
    // of five strangers no more than three are shown.
    EXPECT_EQ(refuseAll(), "stranger friend stranger stranger ");
    // A stranger who was refused isn't shown again, while a friend may ask anew after a refusal.
    strangers[0]->say(platform::wire::SendPrivate{userID(0), party::invitation()});
    EXPECT_EQ(refuseAll(), "friend ") << "the no was a slip, and he has been told to ask again";
}

// Friends who are away are sorted too: whoever went last stands at the end.
TEST_F(LobbyTest, WhoeverGoesOfflineStandsLastAmongFriends) {
    openLobbies(4);
    for (size_t i : {1, 2, 3}) chat(0).addFriend(userID(i));
    // Gives the numbers of the friends in the order of their rows, after half a second for news to
    // arrive.
    const auto list = [&] {
        seconds(0.5f);
        std::string all;
        for (auto* row : widget(0, "friendContentHolder")->allInChildren<setupFriendItem>(true))
            for (size_t i : {1, 2, 3})
                if (row->userID == userID(i)) all += std::to_string(i);
        return all;
    };
    chat(3).openFriendsPanel();
    EXPECT_EQ(text(3, "statusButton"), "online");
    chat(3).changeMyStatus();
    EXPECT_EQ(text(3, "statusButton"), "offline");
    // Called for its half second alone: the news of player 3 has to arrive before player 1 goes
    // offline.
    list();
    chat(1).changeMyStatus();
    // Player 2 is free, 3 left first and 1 after him. Once 2 plays and 3 is back, 3 comes first,
    // then 2, then 1.
    EXPECT_EQ(list(), "231");
    lobby(2).joinRandom();
    chat(3).changeMyStatus();
    EXPECT_EQ(list(), "321") << "who plays stands between them";
}

// Takes one friend through all the states that a row can show. Each step starts from the one
// before, so their order can't be changed.
TEST_F(LobbyTest, AFriendIsFoundByHisNumberAndSeenAsHeIs) {
    openLobbies(1);
    // Written to the store before the lobby opens, as if it had been kept since an earlier day.
    friendList::keep(addGame().store, {userID(0), "Ann", "0", "active"});
    seconds(0.5f);
    openLobby(1);
    EXPECT_TRUE(until([&] { return inviteButton(1, 0); })) << "he knows him from an earlier day";
    auto& field = *widget(0, "friendInputField")->get<platform::TextInput>();
    field.setText(userID(1));
    chat(0).addPlayer();
    EXPECT_TRUE(field.text().empty()) << "the next one can be typed";
    const std::string name = games[1]->store.getText("guestName");
    const std::string rank = "rank." + std::to_string(games[1]->store.getInt("mpRank"));
    chat(0).openFriendsPanel();
    const struct {
        const char* deed;
        std::function<void()> happens;
        int place;  // free friends first, then those who play, then the others
    } steps[] = {
        {"comes", [] {}, 0},
        {"looks for a room while he is asked elsewhere",
         [&] {
             // The invitation is still open when he goes to a room, and his row has to say that he
             // plays rather than that he is invited.
             chat(0).invitePlayer(userID(1));
             EXPECT_TRUE(until([&] { return widget(1, "invitePanel")->isActive(); }));
             lobby(1).joinRandom();
         },
         1},
        {"comes back from a match",
         [&] {
             chat(0).invitePlayer(userID(1));
             seconds(0.5f);
             EXPECT_FALSE(widget(1, "invitePanel")->isActive()) << "it would lie over the room";
             lobby(1).disconnectOnGameOver();
             lobby(1).openMenu(true);
         },
         0},
        {"wants to be alone", [&] { chat(1).changeMyStatus(); }, 2},
        {"has had enough of it", [&] { chat(1).changeMyStatus(); }, 0},
        {"goes", [&] { games[1].reset(); }, 2},
    };
    // Puts priority and visible words into one text, so that a wrong place and a wrong label are
    // both caught. It is empty as long as there is no row, which lets the caller go on waiting.
    const auto look = [&] {
        const auto* row = widget(0, "friendContentHolder")->getInChildren<setupFriendItem>(true);
        if (!row) return std::string();
        const SceneObject& invite = *row->object().findNamed("inviteBtn");
        const SceneObject& state = invite.isActive() ? invite : *row->object().findNamed("state");
        return std::to_string(row->priority) + " " + state.getInChildren<platform::Text>(true)->text;
    };
    // The index is the place named in the steps, which is also the priority of the row.
    const std::string looks[] = {"0 invite", "1 in game", "2 offline"};
    for (const auto& [deed, happens, place] : steps) {
        happens();
        EXPECT_TRUE(until([&] { return look() == looks[place]; })) << deed << ": " << look();
        SceneObject& row = widget(0, "friendContentHolder")->getInChildren<setupFriendItem>(true)->object();
        EXPECT_EQ(row.findNamed("playerName")->get<platform::Text>()->text, name) << deed;
        EXPECT_EQ(row.findNamed("icon")->get<platform::SpriteImage>()->sprite, games[0]->interface.sprites.find(rank))
            << deed;
    }
}

// Both games hold the same key and number, like one player who has started twice. The second gets
// another number while the first is online.
TEST_F(LobbyTest, ASecondGameOfOnePlayerKeepsItsNumberAfterAMatch) {
    openLobbies(1);
    addGame().store.set("setUserID", 1);
    for (const char* key : {"networkKey", "userID"}) games[1]->store.set(key, games[0]->store.getText(key));
    seconds(0.5f);
    openLobby(1);
    const std::string number = userID(1);
    ASSERT_NE(number, userID(0));
    // Now his own number is free again. The second game must still come back under the one it was
    // given, even though it could have the first.
    for (size_t i : {0, 1}) lobby(i).disconnectOnGameOver();
    lobby(1).openMenu(true);
    ASSERT_TRUE(until([&] { return lobby(1).isInLobby(); }));
    EXPECT_EQ(userID(1), number) << "friends and party know him by it";
    const std::string own = games[0]->store.getText("userID"), name = games[0]->store.getText("guestName");
    // The first game never had a borrowed number, so opening its menu must leave what it has
    // stored untouched.
    lobby(0).openMenu(false);
    EXPECT_EQ(games[0]->store.getText("userID"), own);
    EXPECT_EQ(games[0]->store.getText("guestName"), name);
}

/// Or nobody could have him in a party: friends write to the number of his chat.
TEST_F(LobbyTest, WhoeverHadANumberForOnceHasHisOwnAgain) {
    openLobbies(1);
    const std::string own = userID(0);
    addGame().store.set("setUserID", 1);
    for (const char* key : {"networkKey", "userID"}) games[1]->store.set(key, games[0]->store.getText(key));
    // Comes in anew, because a number is settled when the connection is made.
    const auto comeAgain = [&](size_t game) {
        rooms(game).disconnect();
        lobby(game).openMenu(true);
        return until([&] { return lobby(game).isInLobby(); });
    };
    seconds(0.5f);
    // The order is what the test needs: only when the first game is gone can the second come in
    // under their common number.
    rooms(0).disconnect();
    scene(1).find<dontDestroyV2>("networkManager")->connectToMultiplayer();
    ASSERT_TRUE(until([&] { return lobby(1).isInLobby(); }));
    ASSERT_TRUE(comeAgain(0));
    EXPECT_NE(userID(0), own) << "his other game has it";
    lobby(1).disconnectFromMP();
    ASSERT_TRUE(comeAgain(0));
    EXPECT_EQ(userID(0), own);
}

/// A master hands over first.
TEST_F(LobbyTest, WhoeverPutsTheGameAsideMakesRoomForOthers) {
    openLobbies(3);
    for (size_t i = 0; i < 3; ++i) {
        lobby(i).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(i).isPlayingMultiplayer; }));
    }
    ASSERT_TRUE(rooms(0).isMaster());
    scene(0).applicationPause(false);
    seconds(0.5f);
    EXPECT_TRUE(rooms(0).isMaster());
    scene(0).applicationPause(true);
    ASSERT_TRUE(until([&] { return rooms(1).players().size() == 2; }));
    EXPECT_TRUE(rooms(1).isMaster());
    EXPECT_FALSE(lobby(0).isPlayingMultiplayer);
    EXPECT_TRUE(until([&] { return widget(0, "btnRandom")->isActive(); }));
}

// Walks through the panels with keys alone. After each one opens or closes, something useful has
// to be selected, or the next key would have nothing to act on.
TEST_F(LobbyTest, KeysAlwaysHaveWhereToBegin) {
    openLobbies(1);
    scene(0).makeTagged("controllerManager").add<inputRouter>().hasUsedController = true;
    // Waits two frames first, since the selection follows a change of panels with the next frames.
    const auto isSelected = [&](const char* name) {
        frames(2);
        return games[0]->interface.selection.is(widget(0, name));
    };
    EXPECT_TRUE(isSelected("btnRandom"));
    chat(0).openFriendsPanel();
    EXPECT_TRUE(isSelected("friendInputField"));

    // Enter leads into the line, adds who was typed there, and down goes to his button.
    addGame();
    seconds(0.5f);
    openLobby(1);
    // Holds the key for two frames and leaves it up for two, so that two presses in a row are seen
    // as two.
    const auto press = [&](platform::Key key) {
        games[0]->input.pressKey(key);
        frames(2);
        games[0]->input.releaseKey(key);
        frames(2);
    };
    press(platform::Key::enter);
    games[0]->input.typeText(userID(1));
    frames(2);
    press(platform::Key::enter);
    ASSERT_TRUE(until([&] { return inviteButton(0, 1); }));
    press(platform::Key::downArrow);
    EXPECT_TRUE(isSelected("inviteBtn"));
    chat(0).closeFriendsPanel();
    EXPECT_TRUE(isSelected("btnRandom"));
    chat(1).invitePlayer(userID(0));
    ASSERT_TRUE(until([&] { return widget(0, "invitePanel")->isActive(); }));
    EXPECT_TRUE(isSelected("btnRandom")) << "he is about to press it";
    // The way up may have several stops, so it tries up to four times and ends as soon as the key
    // is reached.
    for (int i = 0; i < 4 && !isSelected("acceptBtn"); ++i) press(platform::Key::upArrow);
    EXPECT_TRUE(isSelected("acceptBtn"));
    chat(0).declineInvite();

    lobby(0).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(0).isPlayingMultiplayer; }));
    EXPECT_TRUE(isSelected("btnLeaveRoom"));
}

// Without a controller nothing is selected, as a mouse needs no such mark. The first arrow key has
// to set one and not be lost.
TEST_F(LobbyTest, KeysTakeOverFromTheMouseBetweenTwoMatches) {
    openLobbies(1);
    scene(0).load("transitionScene");
    ASSERT_TRUE(until([&] { return lobby(0).isInLobby(); }));
    seconds(0.5f);
    EXPECT_EQ(games[0]->interface.selection.get(), nullptr);
    games[0]->input.pressKey(platform::Key::leftArrow);
    frames(3);
    EXPECT_TRUE(games[0]->interface.selection.is(widget(0, "btnRandom")));
}

// Presses twice where once would do. The second press falls on whatever has appeared under the
// selection in the meantime, and must not undo or overshoot what the first one did.
TEST_F(LobbyTest, ASecondPressLeavesNeitherPartyNorRoom) {
    openLobbies(2);
    scene(1).makeTagged("controllerManager").add<inputRouter>().hasUsedController = true;
    const auto press = [&](platform::Key key) {
        games[1]->input.pressKey(key);
        frames(2);
        games[1]->input.releaseKey(key);
        frames(2);
    };
    chat(0).invitePlayer(userID(1));
    ASSERT_TRUE(until([&] { return widget(1, "invitePanel")->isActive(); }));
    seconds(0.5f);
    for (int i = 0; i < 4 && !games[1]->interface.selection.is(widget(1, "acceptBtn")); ++i)
        press(platform::Key::upArrow);
    for (int i = 0; i < 2; ++i) press(platform::Key::enter);
    ASSERT_TRUE(until([&] { return lobby(1).inPartyByLeader; }));
    seconds(0.5f);
    press(platform::Key::enter);  // by now it has been read
    seconds(0.5f);
    EXPECT_TRUE(lobby(1).inPartyByLeader && lobby(1).isInLobby());

    // Needed before the second half: as a member he couldn't look for a room by himself.
    chat(1).leaveParty();
    lobby(1).partyEnded();
    for (const platform::Key leave : {platform::Key::enter, platform::Key::escape}) {
        lobby(1).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(1).isPlayingMultiplayer; }));
        seconds(0.5f);
        // The first press leaves the room. The second arrives when the lobby is back, where the
        // same key could lead out of the online mode.
        for (int i = 0; i < 2; ++i) press(leave);
        ASSERT_TRUE(until([&] { return lobby(1).isInLobby(); })) << "he has left the online mode, too";
    }
}

// Gives rubies for two ranks at once and checks that they are paid out one by one, each with its
// own panel and present.
TEST_F(LobbyTest, TheSeasonPassShowsWhatAMatchHasBrought) {
    openLobbies(1);
    scene(0).load("transitionScene");
    seconds(0.5f);
    platform::Store& store = games[0]->store;
    auto& pass = *scene(0).find<battlePassManager>("seasonPass");
    auto& present = *scene(0).find<presentReveal>("presentReveal");
    const int before = store.getInt("mpRank");
    // Exactly the sum at which the second rank is reached, so both are due and no third one is.
    const std::string rubies = std::to_string(rubyCurve::rubiesOfRank(before + 2));
    store.set("freeRubyAmount", std::stoi(rubies));

    lobby(0).openMenu(true);
    seconds(1.2f);
    EXPECT_LT(std::stoi(text(0, "rubyAmountText")), std::stoi(rubies)) << "it runs up";
    ASSERT_TRUE(until([&] { return widget(0, "rankRewardPanel")->isActive(); }, 12));
    // One step is told, though there are rubies for two.
    EXPECT_EQ(text(0, "rankTextFrom") + " to " + text(0, "rankTextNew"), "bronze ii to bronze iii");
    Ears& ears = Ears::in(scene(0));
    ASSERT_TRUE(until([&] { return present.isThere(); }, 12));
    EXPECT_TRUE(ears.heard("rankUpgrade") && ears.heard("rankUpSound"));
    EXPECT_EQ(text(0, "rubyAmountText"), rubies);
    // The cars are drawn by a camera of their own, which has to rest while a present is open and
    // come back after it.
    const auto& cars = *widget(0, "mpCam")->get<platform::Camera>();
    seconds(0.1f);
    EXPECT_FALSE(cars.isOn()) << "they shine through what lies behind the present";
    present.open();
    ASSERT_TRUE(until([&] { return !present.isThere(); }));
    seconds(0.1f);
    EXPECT_TRUE(cars.isOn());
    EXPECT_EQ(lobby(0).myValue().mpRank, before + 1);
    for (const int rarity : {keys::rare, keys::epic, keys::legendary}) EXPECT_EQ(store.getInt(keys::cards(rarity)), 1);

    // Marks the first present of the other track as taken. So the count of those that wait is one
    // less than the slots reached, and the first one ready is the second.
    store.set("claimedPro0", 1);
    // The second call comes too early and changes nothing: the pass ends on the pro track, where
    // the button for the free one is shown.
    pass.goPro();
    pass.goFree();  // the cover still closes
    seconds(2.5f);
    EXPECT_TRUE(widget(0, "freePassBtn")->isActive());
    EXPECT_FALSE(widget(0, "proPassBtn")->isActive());
    EXPECT_FALSE(present.isThere()) << "one rank each time that the free track shows";
    EXPECT_EQ(text(0, "proNotyObj"), std::to_string(rubyCurve::reachedSlots(std::stoi(rubies)) - 1)) << "wait there";
    const auto slots = widget(0, "passSlots")->allInChildren<passRewardBtn>();
    for (const passRewardBtn* slot : slots) {
        const float seen = slot->get<platform::CanvasGroup>()->alpha;
        // A present in sight is fully opaque when it can be taken and at 0.4 when it can't. Slots
        // without a visible present aren't looked at.
        EXPECT_TRUE(!slot->present.isShown() || seen == (slot->isReady() ? 1 : 0.4f));
        EXPECT_EQ(slot->present->get<platform::SpriteImage>()->stateSprite, nullptr)
            << "all presents to come look alike";
    }
    const auto cards = [&] { return store.getInt(keys::cards(keys::common)) + store.getInt(keys::cards(keys::rare)); };
    const int had = cards();
    (*std::ranges::find_if(slots, &passRewardBtn::isReady))->openReward();  // the second one
    // The slot above was asked to open its reward, and the present it brings is opened here.
    // Common and rare cards are counted together and have to grow by three.
    present.open();
    ASSERT_TRUE(until([&] { return !present.isThere(); }, 12));
    EXPECT_EQ(cards(), had + 3) << "no more than for the first";

    // The second rank has waited for this: it is paid when the free track is shown again.
    pass.goFree();
    EXPECT_TRUE(until([&] { return present.isThere(); }, 12));
    present.open();
    ASSERT_TRUE(until([&] { return !present.isThere(); }));
    EXPECT_EQ(store.getInt("mpRank"), before + 2);
}

// Rank 2 with the rubies for rank 3 makes one present due. When it is gone, the selection has to
// lie in the part of the track that can be seen.
TEST_F(LobbyTest, KeysSeeThePresentThatTheyGoOnWith) {
    openLobbies(1);
    scene(0).load("transitionScene");
    seconds(0.5f);
    scene(0).find<inputReminder>("inputReminder")->lsaInput = true;
    constexpr int rank = 3;
    games[0]->store.set("mpRank", rank - 1);
    games[0]->store.set("freeRubyAmount", rubyCurve::rubiesOfRank(rank));
    lobby(0).openMenu(true);
    auto& present = *scene(0).find<presentReveal>("presentReveal");
    ASSERT_TRUE(until([&] { return present.isThere(); }, 20));
    present.open();
    ASSERT_TRUE(until([&] { return !present.isThere(); }, 12));
    seconds(0.5f);
    const auto* selected = games[0]->interface.selection.get();
    // Nothing may be selected at all, so that is checked before the track is looked for. The
    // ASSERT then stops the test before the null is used.
    const auto* track = selected ? selected->getInParents<platform::ScrollView>() : nullptr;
    ASSERT_TRUE(track);
    EXPECT_TRUE(track->sees(*selected->get<platform::RectTransform>())) << "the first one, far from the end of the bar";
}

// The pass goes as soon as a room is looked for, not when it is found, and it comes back at once
// when the room is left.
TEST_F(LobbyTest, TheSeasonPassMakesWayForARoom) {
    openLobbies(1);
    const auto isShown = [&] { return widget(0, "seasonPass")->isActive(); };
    EXPECT_TRUE(isShown());
    lobby(0).joinRandom();
    EXPECT_FALSE(isShown());
    ASSERT_TRUE(until([&] { return lobby(0).isPlayingMultiplayer; }));
    EXPECT_FALSE(isShown());
    lobby(0).leaveRoom();
    EXPECT_TRUE(isShown());
    // Hides the pass in the middle of its opening. An opening that is never finished could leave
    // it deaf to its buttons, which the change of track at the end tries out.
    lobby(0).joinRandom();  // while the pass still opens
    ASSERT_TRUE(until([&] { return lobby(0).isPlayingMultiplayer; }));
    lobby(0).leaveRoom();
    seconds(2.5f);
    scene(0).find<battlePassManager>("seasonPass")->goPro();
    EXPECT_TRUE(widget(0, "freePassBtn")->isActive()) << "it stays on one track for ever";
}

// Escape closes the present and nothing more. The same press must not go on to the lobby behind
// it.
TEST_F(LobbyTest, TheKeyThatLeadsOutTakesOneStepAtATime) {
    openLobbies(1);
    scene(0).load("transitionScene");
    seconds(0.5f);
    auto& present = *scene(0).find<presentReveal>("presentReveal");
    scene(0).find<battlePassManager>("seasonPass")->openReward(0, false, 0);
    games[0]->input.pressKey(platform::Key::escape);
    seconds(0.2f);
    EXPECT_FALSE(present.isThere());
    EXPECT_TRUE(lobby(0).isInLobby());
}

// Measures every vehicle in the table on a wide and on a narrow screen. Its highest point has to
// stay under the lower edge of the player's number.
TEST_F(LobbyTest, NoVehicleHidesThePlayersNumber) {
    openLobbies(1);
    auto& previews = *lobby(0).get<lobbyPreviews>();
    const auto* number = widget(0, "myIDText")->getInChildren<platform::Text>();
    const auto* canvas = number->object().getInParents<platform::Canvas>();
    const EntryCounts vehicles = games[0]->tables.get<VehicleTable>().counts();
    for (const auto& [width, height] : {std::pair{1280, 720}, {640, 720}}) {
        games[0]->device.setScreenSize(width, height);
        frames(3);
        // The lower corner of the letters themselves, not of their box, which may be larger.
        const vec3 corner(number->written().min, 0);
        const float below = canvas->toScreen(number->object().toWorld(corner)).y;
        for (int rarity = 0; rarity < keys::rarities; ++rarity)
            for (int vehicle = 0; vehicle < vehicles[rarity]; ++vehicle) {
                previews.enableSingleCam({.rarity = rarity, .number = vehicle}, false);
                // The model just made is the last child of the spot.
                const SceneObject& model = *previews.single.vehicle->children().back();
                float top = 0;
                for (const auto* part : model.allInChildren<platform::MeshRenderer>())
                    for (const auto& vertex : part->mesh->vertices)
                        top = std::max(top, previews.mpCam->toScreen(part->object().toWorld(vertex.position)).y);
                EXPECT_LT(top, below) << keys::rarityLowerWord[rarity] << vehicle << " at " << width;
            }
    }
}

// The dice stand for a car drawn by lot, and eight cars are unlocked so that there is something to
// draw from. A new name introduces the player again, but must not draw again; five names make a
// lucky hit unlikely.
TEST_F(LobbyTest, ANewNameLeavesTheDiceAlone) {
    addGame().store.set(keys::selectedNumber, keys::dice);
    for (int number = 0; number < 8; ++number) games[0]->store.set("lockCommon" + std::to_string(number), 1);
    openLobbies(1);
    const int shown = lobby(0).myValue().number;
    for (const char* name : {"Ann", "Bo", "Cem", "Di", "Eve"}) {
        lobby(0).changeNickname(name);
        EXPECT_EQ(lobby(0).myValue().number, shown);
    }
}

// Shrinks the rooms to two, so the second player fills his and no count-down has to be waited for.
TEST_F(LobbyTest, AFullRoomOfTwoStartsAtOnceAndTheLowestLotIsWanted) {
    host.service.roomSize = 2;
    openLobbies(2);
    for (size_t i : {0, 1}) {
        // Fixes the lots before each one joins: 0.2 for the first player and 0.7 for the second,
        // so place 0 has to be the wanted one in both games.
        rooms(i).introduce("somebody", propertiesOf(lobby(i).myValue(), i == 0 ? 0.2f : 0.7f));
        lobby(i).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(i).isPlayingMultiplayer; }));
    }
    // Looks at one card more than there are places, since a room of two must not show a third.
    for (const int place : {0, 1, 2}) EXPECT_EQ(widget(0, "mainImage" + std::to_string(place))->isActive(), place < 2);
    EXPECT_TRUE(until([&] { return scene(0).isMatch && scene(1).isMatch; }, 15));
    for (size_t i : {0, 1}) EXPECT_EQ(lobby(i).publicWantedIDs, std::vector{0});
}

/// Just as he should see what he has become.
TEST_F(LobbyTest, WhoeverLosesTheConnectionAtTheStartStaysInTheLobby) {
    host.service.roomSize = 2;
    openLobbies(2);
    for (size_t i : {0, 1}) {
        lobby(i).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(i).isPlayingMultiplayer; }));
    }
    ASSERT_TRUE(until([&] { return !lobby(1).publicWantedIDs.empty(); }, 5));
    // Ends the connection and then reports it as lost, as the game would hear of it.
    rooms(1).disconnect();
    lobby(1).disconnected({platform::Ending::Why::lost, "gone"});
    // Long enough for a start that was already under way to show its card or load the match after
    // all.
    seconds(6);
    EXPECT_FALSE(widget(1, "selectedCard")->isActive() || scene(1).isMatch);
    EXPECT_EQ(text(1, "btnRandom"), "try again");
}

/// Longer than the rest: the run with checks leaves it out.
class LobbySoak : public LobbyTest {};

// Keeps count of who is in: 15 come, 3 leave and 2 crash, which leaves 10; the 3 return for 13,
// and the 2 crashed ones and the last player make it 16.
TEST_F(LobbySoak, SixteenPlayersComeGoAndStart) {
    openLobbies(16);
    const auto join = [&](size_t game) {
        lobby(game).joinRandom();
        ASSERT_TRUE(until([&] { return lobby(game).isPlayingMultiplayer; }));
    };
    // Compares the boards of those who are in a room with one another. Games that crashed or stand
    // in the lobby are passed over.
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
        // Each restarted game gets a seed of its own, so that the two don't draw the same numbers.
        addGame().random.reseed(100 + i);
        // The new game is added at the end and then moved into the empty place, so that the
        // numbers of the players stay as they were.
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
        // A full room of sixteen has four wanted players, and all games have to name the same
        // ones.
        EXPECT_EQ(lobby(i).publicWantedIDs.size(), 4u);
        EXPECT_EQ(lobby(i).publicWantedIDs, lobby(0).publicWantedIDs);
    }
}

// Sends a value through the properties of a room player and back. The name travels beside them, so
// it is set by hand, and the lot of 0.5 is no part of the value.
TEST(PlayerValue, ReachesTheOthersWhole) {
    const playerValue value{.rarity = 3,
                            .number = 11,
                            .rarityChar = 2,
                            .numberChar = 7,
                            .charSkinID = 3,
                            .upgradeNumber = 2,
                            .colorID = 103,
                            .mpRank = 12,
                            .name = "Ann"};
    platform::RoomPlayer player;
    player.name = value.name;
    player.properties = propertiesOf(value, 0.5f);
    EXPECT_EQ(valueOf(player), value);
}

/// Whatever somebody says of himself, the others have a car and a paint for it.
TEST(PlayerValue, HoldsOnlyWhatThereIs) {
    // One number far below and one far above each range. They come back as the nearest end of it:
    // 9999 as a paint becomes 103, and -99 becomes -1.
    for (const int strange : {-99, 9999}) {
        platform::RoomPlayer player;
        // The byte 0x80 can't begin a character in UTF-8, so the 200 of them are dropped together
        // with the exclamation mark, and "ab" is left.
        player.name = "a!b" + std::string(200, '\x80');  // no letter begins so
        player.properties = propertiesOf({.rarity = strange,
                                          .number = strange,
                                          .rarityChar = strange,
                                          .numberChar = strange,
                                          .charSkinID = strange,
                                          .upgradeNumber = strange,
                                          .colorID = strange,
                                          .mpRank = strange,
                                          .name = ""},
                                         0);
        const playerValue value = valueOf(player);
        const bool isHigh = strange > 0;
        EXPECT_EQ(value.name, "ab");
        EXPECT_EQ(value.colorID, isHigh ? 103 : -1);
        EXPECT_EQ(value.mpRank, isHigh ? rankCount - 1 : 0);
        EXPECT_EQ(value.rarity, isHigh ? keys::rarities - 1 : 0);
        // Car and person are held to the same range of rarities, so the same strange number has to
        // give the same result for both.
        EXPECT_EQ(value.rarityChar, value.rarity);
        EXPECT_EQ(value.charSkinID, isHigh ? 3 : 0);
        EXPECT_EQ(value.upgradeNumber, value.charSkinID);
    }
}

// A link holds name, number and rank, in this order. It makes a friend when the number is one that
// players can have.
TEST(FriendLinks, MakeFriendsOfThoseWhoseNumberTheyHold) {
    Engine engine;
    engine.scene.define("any", [](Scene& scene) { scene.makeTagged("links").add<friendLinkHandler>(); });
    engine.scene.load("any");
    engine.frame(0.02f);
    auto& links = *engine.scene.find<friendLinkHandler>("links");
    for (const char* link : {"hubcapheat://friend?Ann?12345678?3", "hubcapheat://friend?Ann again?12345678?3",
                             "hubcapheat://friend?Bo?1234567?3", "hubcapheat://friend?Cem?87654321?99",
                             "hubcapheat://friend?Cem?11223344?5", "x?", ""})
        links.onDeepLinkActivated(link);
    // Seven links leave three friends. A known number keeps its first name, one of seven digits is
    // refused, and a rank of 99 turns into 0. Two friends may share a name, as it is the number
    // that tells them apart.
    const std::vector<friendList::Friend> expected{{"12345678", "Ann", "3", "active"},
                                                   {"87654321", "Cem", "0", "active"},
                                                   {"11223344", "Cem", "5", "active"}};  // another of that name
    EXPECT_EQ(friendList::all(engine.store), expected);
}
