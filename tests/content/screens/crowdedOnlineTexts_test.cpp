/*
 * Looks for crowded texts in the lobby and in a match between four games that run side by side.
 * ReadableOnline supplies the long names, the change of language and the check at several screen
 * sizes. The lobby is played anew for each language, while a match is played once and switches
 * language at each moment it stops at. Both follow one course of events, in which a step needs the
 * state left by the one before.
 */
#include "core/translated.h"
#include "crowdedTexts.h"
#include "matchFixture.h"
#include "progression/battlePassManager.h"
#include "services/localStringsMP.h"
#include "ui/gameGUI.h"

namespace {

/// The same as offline, with names as long as they get.
class ReadableOnline : public MatchTest {
protected:
    // The number of games so far is part of the name, which gives the players different ones. The
    // values are stored before the base class fills in the rest.
    void fill(platform::Engine& game) override {
        game.store.set("setGuestName", 1);
        game.store.set("guestName", "Wilhelmina Mumm" + std::to_string(games.size()));
        game.store.set("tutCompleted", 1);
        MatchTest::fill(game);
    }
    // Selecting a language isn't enough here: the objects that hold translated strings are told to
    // fetch them again.
    void speak(platform::Engine& game, int language) {
        game.texts.select(language);
        for (game::Translated* owner : game.scene.all<game::Translated>()) owner->translateStrings();
    }
    // Crowded texts are added as failures without ending the test, so one run lists them for all
    // sizes. Afterwards the screen is wide again, as the next steps expect.
    void expectClear(const std::string& screen, size_t player = 0) {
        platform::Engine& game = *games[player];
        for (auto [width, height] : {std::pair{1280, 720}, {1024, 768}, {720, 1280}}) {
            game.device.setScreenSize(width, height);
            frames(3);
            for (const std::string& crowd : CrowdedTexts::on(game))
                ADD_FAILURE() << game.texts.selected().code << ", " << screen << ", " << width << ": " << crowd;
        }
        game.device.setScreenSize(1280, 720);
    }
};

class ReadableLobby : public ReadableOnline, public testing::WithParamInterface<int> {
protected:
    void SetUp() override {
        while (games.size() < 4) addGame();
        frames(2);
        // The language is set in all four games before the lobbies open.
        for (const auto& game : games) speak(*game, GetParam());
        openLobbies(4);
    }
};

/// A match is too dear to play it twelve times.
class ReadableMatch : public ReadableOnline {
protected:
    void expectAllClear(const std::string& screen, size_t player = 0) {
        for (size_t language = 0; language < games[player]->texts.locales().size(); ++language) {
            speak(*games[player], static_cast<int>(language));
            expectClear(screen, player);
        }
    }
};

}  // namespace

// The range leaves out its end, so the indices are 0 to 11.
INSTANTIATE_TEST_SUITE_P(Languages, ReadableLobby, testing::Range(0, 12));

TEST_P(ReadableLobby, RoomAndFriends) {
    expectClear("lobby");
    for (size_t friends : {1, 2}) chat(0).addFriend(userID(friends));
    chat(0).openFriendsPanel();
    seconds(1);
    expectClear("friends");
    chat(0).closeFriendsPanel();
    chat(0).invitePlayer(userID(1));
    // Invitations travel between the games and take time. ASSERT ends the test if one doesn't
    // arrive, as the steps after it would have nothing to show.
    ASSERT_TRUE(until([&] { return widget(1, "invitePanel")->isActive(); }));
    expectClear("invitation", 1);
    chat(1).acceptInvite();
    ASSERT_TRUE(until([&] { return lobby(1).inPartyByLeader; }));
    expectClear("party");
    auto& pass = *scene(0).find<game::battlePassManager>("seasonPass");
    pass.goPro();
    seconds(1);
    expectClear("pro pass");

    lobby(0).joinRandom();
    seconds(1);
    expectClear("waiting room");
    // Player 1 is in the party of player 0 and isn't told to join. Players 2 and 3 fill the room
    // up to four.
    for (size_t i : {2, 3}) lobby(i).joinRandom();
    ASSERT_TRUE(until([&] { return lobby(3).isPlayingMultiplayer; }));
    seconds(1);
    expectClear("full room");
    ASSERT_TRUE(until([&] { return !lobby(0).publicWantedIDs.empty(); }, 40));
    seconds(1);
    expectClear("roles");
    seconds(3);
    expectClear("own role");
}

TEST_F(ReadableMatch, FromTheStartToThePodium) {
    // Set before the match starts, so that it holds from the beginning.
    secondsToNextLevel = 4;
    startMatch(4);
    // Any player but the thief will do as the officer: player 1 if the thief is player 0, else
    // player 0.
    const size_t thief = wantedPlayer(), officer = thief == 0 ? 1 : 0;
    games[officer]->input.pressKey(platform::Key::w);
    seconds(0.5f);
    for (size_t player : {thief, officer}) expectAllClear("match", player);
    scene(officer).find<game::gameGUI>("mainGui")->togglePause();
    seconds(3);
    expectAllClear("map of a match", officer);
    scene(officer).find<game::gameGUI>("mainGui")->togglePause();
    ASSERT_TRUE(until([&] { return scores(0).isFinal; }, 40));
    const platform::SceneObject& end = *scene(0).findTagged("mainGui")->findNamed("gameOverText");
    ASSERT_TRUE(end.isActive());
    // expectAllClear() won't do here, because this text isn't refreshed by speak(). It is written
    // again by hand from the string of the language just selected.
    for (size_t language = 0; language < games[0]->texts.locales().size(); ++language) {
        speak(*games[0], static_cast<int>(language));
        end.getInChildren<platform::Text>()->text = scene(0).find<game::localStringsMP>("gameSettings")->timeUpString;
        expectClear("time is up");
    }
    seconds(2);
    // The podium changes while it counts, so it is checked at three moments with two seconds
    // before each.
    for (const char* moment : {"podium", "podium, counting", "podium, counted"}) {
        seconds(2);
        expectAllClear(moment);
    }
}
