/*
 * Puts six friends' games and one scripted player on a shared host in this process and expects the
 * friends to end up in one match whatever he does. Each turn keeps an order: Stranger::listen()
 * brings his numbers up to date, turn is counted up, the strategy under test acts, the friends'
 * lobbies are driven, and then a tenth of a second passes. The strategies keep nothing themselves,
 * so what they go by lies in Stranger. Another test borrows one of them to speak of a match to a
 * game that still waits in the lobby.
 */
#include <functional>

#include "content/scenes/persistent.h"
#include "lobbyFixture.h"
#include "platform/network/networkView.h"
#include "server/visitor.h"

using namespace game;
namespace wire = platform::wire;

namespace {

/// Somebody with one line who wants to keep friends apart. He knows all that happens in his room.
struct Stranger : Visitor {
    // A Joined sets both; leave() clears only me, so master and others still tell of the last room
    // until the next Joined.
    int me = 0, master = 0;  // numbers of players; 0: he is in no room
    int turn = 0;            // ten a second
    bool isOpen = true;
    std::vector<std::string> others;

    explicit Stranger(MemoryHost& host) : Visitor{host} {
        // Outside the row that addGame gives out from 10000001 on, so he can't pass for a friend.
        greet({.userID = "20000000"});
        hear<wire::Welcome>();
    }
    void listen() {
        hear<wire::Time>();
        // heard is left empty, so each notice counts once, in the order it came: a Joined starts
        // others anew, a later PlayerEntered adds to it. Nobody is struck off, so others tells who
        // was met since joining, not who is still there.
        for (const wire::Notice& notice : std::exchange(heard, {})) {
            if (const auto* joined = std::get_if<wire::Joined>(&notice)) {
                // me must be set before the loop below, which leaves him out of the others by it.
                me = joined->me, master = joined->master, isOpen = true;
                others.clear();
                for (const auto& player : joined->players)
                    if (player.number != me) others.push_back(player.userID);
            }
            if (const auto* entered = std::get_if<wire::PlayerEntered>(&notice))
                others.push_back(entered->player.userID);
            if (const auto* next = std::get_if<wire::NewMaster>(&notice)) master = next->player;
            if (const auto* news = std::get_if<wire::NewRules>(&notice)) isOpen = news->rules.isOpen;
        }
    }

    /// Before all other rooms in every list.
    std::string newRoom() { return std::to_string(999'999'999 - turn); }
    // On turn 41 the room is called "999999958". The name depends on turn alone, so two requests
    // in one turn would bear the same one.
    void open() { say(wire::CreateRoom{.room = newRoom(), .party = {}}); }
    void join(std::vector<std::string> party = {}) {
        say(wire::JoinAny{.party = std::move(party), .newRoom = newRoom()});
    }
    void leave() {
        say(wire::LeaveRoom{});
        // Cleared at once, without waiting for an answer, so that the next turn already asks for
        // another room.
        me = 0;
    }
    void call(const char* operation, platform::Values arguments = {}) {
        constexpr int viewOfMatch = 1;
        say(wire::Call{.view = viewOfMatch, .operation = operation, .arguments = std::move(arguments)});
    }
    void drawLots(std::vector<int> wanted) { call("pickWantedLocal", {std::move(wanted)}); }
    void load() { say(wire::LoadScene{"gameSceneRoyale"}); }
};

// act is a plain function pointer, so the lambdas below can't capture anything. name is both the
// key for strategyNamed and a part of the test's name, so it must be unique and without spaces or
// dashes.
struct Strategy {
    const char* name;
    void (*act)(Stranger&);
};

const Strategy strategies[] = {
    {"LeadsEachIntoAMatchOfHisOwn",
     [](Stranger& he) {
         if (!he.me) return he.open();
         if (he.others.empty()) return;
         // All of it is said in one turn, with leave() last: that clears me, and the next turn
         // opens a room for the next friend.
         he.drawLots({1});
         he.call("disableUI");
         he.load();
         he.leave();
     }},
    {"LeavesEachAloneAndOpensTheNextRoom",
     [](Stranger& he) {
         if (!he.me) he.open();
         if (!he.others.empty()) he.leave();
     }},
    {"BeginsBeforeAllHaveCome",
     [](Stranger& he) {
         if (!he.me) return he.open();
         // Waits neither for somebody to come nor for the room to close, and says it all again on
         // each turn he is in it.
         he.drawLots({1});
         he.call("disableUI");
         he.load();
     }},
    {"NeverBegins", [](Stranger& he) { he.me ? he.say(wire::AskTime{}) : he.open(); }},
    {"DrawsLotsThatCannotBe",
     [](Stranger& he) {
         if (!he.me) return he.open();
         const std::vector<int> lots[] = {{}, {-1}, {15}, {1, 1}, {0, 1, 2, 3, 4, 5, 6}};
         // The turn picks the list: turn 7 gives index 2, which is {15}.
         if (!he.isOpen) he.drawLots(lots[he.turn % std::size(lots)]);
     }},
    {"LoadsWithoutTheOthers",
     [](Stranger& he) {
         if (!he.me) return he.open();
         if (he.isOpen) return;
         he.drawLots({1});
         he.load();
     }},
    {"DrawsLotsAndWaits",
     [](Stranger& he) {
         if (!he.me) return he.open();
         if (!he.isOpen) he.drawLots({1});
     }},
    {"KeepsPlacesForOthers",
     [](Stranger& he) {
         // The IDs that addGame gives to the fourth, fifth and sixth game, whose friends come last
         // in the test below.
         std::vector<std::string> party{"10000004", "10000005", "10000006"};
         he.turn % 2 ? he.join(party) : he.leave();
     }},
    {"ComesAndGoes",
     [](Stranger& he) {
         if (he.turn % 10 == 0) he.me ? he.leave() : he.join();
     }},
    {"WantsToBeMaster",
     [](Stranger& he) {
         if (!he.me) return he.join();
         // With me 2 and master 1 he asks for 2, 1 and 2; as master with number 1, for 1, 1 and 2,
         // which may be nobody's.
         for (const int player : {he.me, he.master, he.master + 1}) he.say(wire::MakeMaster{player});
     }},
    {"PlaysAMatchInTheLobby",
     [](Stranger& he) {
         if (!he.me) return he.open();
         // The three objects of a turn share one number, and the next turn takes the next.
         const int view = he.me * wire::viewsOfPlayer + he.turn;
         for (const char* path : {"royale/CHARACTER_Royale", "royale/Royale_Main", "royale/Royale_Heli"})
             he.say(wire::MakeObject{.view = view, .isOfRoom = he.turn % 3 == 2, .path = path, .data = {}});
         he.call("startForAll", {0.0});
         he.call("isReady");
         he.call("updateScores", {std::vector<std::string>{"20000000"}, std::vector<int>{99}, true});
     }},
    {"TalksWithoutEnd",
     [](Stranger& he) {
         if (!he.me) return he.open();
         for (const size_t length : {10, 200, 1000})
             he.say(wire::Introduce{std::string(length, static_cast<char>('a' + he.turn % 26)), {{"rarity", he.turn}}});
     }},
};

const Strategy& strategyNamed(std::string_view name) {
    // The name must stand in the table, as the result of the search is dereferenced as it is.
    return *std::ranges::find(strategies, name, &Strategy::name);
}

class StrangerTest : public LobbyFixture, public testing::WithParamInterface<Strategy> {
protected:
    static constexpr size_t friends = 6;
    /// The match itself has tests of its own: here it is an empty scene.
    void fill(Engine& game) override {
        LobbyFixture::fill(game);
        // addGame sets its own level before it calls fill, so this one holds.
        game.log.printFrom = static_cast<platform::Log::Level>(99);
        game.scene.define("gameSceneRoyale", [](Scene& scene) {
            content::addPersistentObjects(scene);
            scene.isMatch = true;
        });
    }
    // Goes through all 36 pairs, each friend with himself included: two matches of three friends
    // each would not do.
    bool haveMet() {
        for (size_t i = 0; i < friends; ++i)
            for (size_t other = 0; other < friends; ++other)
                if (!scene(i).isMatch || !rooms(i).player(userID(other))) return false;
        return true;
    }
    void goBack(size_t game) {
        if (!scene(game).isMatch) return lobby(game).leaveRoom();
        lobby(game).disconnectOnGameOver();
        lobby(game).openMenu(true);
        scene(game).load("transitionScene");
    }
};

}  // namespace

/// They come one after the other. Whoever is alone for long tries it a second time.
TEST_P(StrangerTest, KeepsNoFriendsApart) {
    constexpr float nextComes = 3, patience = 20, time = 120;  // s
    Stranger stranger(host);
    openLobbies(friends);
    float since[friends] = {};
    int tries[friends] = {};
    bool hasBegun[friends] = {};
    for (float now = 0; now < time && !haveMet(); now += 0.1f) {
        stranger.listen();
        ++stranger.turn;
        GetParam().act(stranger);
        for (size_t i = 0; i < friends; ++i) {
            // Friend 0 comes after 1 second, friend 5 after 16. A second try needs goBack() to
            // bring him into the lobby again.
            if (lobby(i).isInLobby() && tries[i] < 2 && now > 1 + nextComes * static_cast<float>(i)) {
                lobby(i).joinRandom();
                since[i] = now, ++tries[i];
            }
            // One other beside him still counts as alone, since that may be the stranger.
            const bool isAlone = lobby(i).isPlayingMultiplayer && rooms(i).players().size() < 3;
            if (isAlone && tries[i] < 2 && now > since[i] + patience) goBack(i);
            // isMatch is asked first, so hasBegun is set only in the match, and begins is true on
            // one turn at most for each friend.
            const bool begins = scene(i).isMatch && !std::exchange(hasBegun[i], true);
            EXPECT_FALSE(begins && rooms(i).rules().isOpen) << "others could still come";
        }
        seconds(0.1f);
    }
    EXPECT_TRUE(haveMet());
}

/// The main screen lies behind the lobby, with a run that could be taken for that of a match.
TEST_F(LobbyFixture, WhatIsSaidOfAMatchMeansNothingBeforeIt) {
    addGame().scene.load("gameScene");
    seconds(0.5f);
    Stranger stranger(host);
    stranger.open();
    openLobby(0);
    lobby(0).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(0).isPlayingMultiplayer; }));
    // Tells him his number: with me still 0 the strategy would open another room instead of
    // speaking in this one.
    stranger.listen();
    const size_t objects = scene(0).all<platform::NetworkView>().size();
    for (; stranger.turn < 6; ++stranger.turn) strategyNamed("PlaysAMatchInTheLobby").act(stranger), seconds(0.5f);
    EXPECT_EQ(scene(0).all<platform::NetworkView>().size(), objects);
    EXPECT_EQ(text(0, "waitingInfo"), "waiting for players");
}

INSTANTIATE_TEST_SUITE_P(, StrangerTest, testing::ValuesIn(strategies),
                         [](const auto& info) { return std::string(info.param.name); });
