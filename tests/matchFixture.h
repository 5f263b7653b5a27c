#pragma once

#include <algorithm>

#include "emptyStreets.h"
#include "lobbyFixture.h"
#include "matchPlayer.h"
#include "online/arrowManager.h"
#include "online/matchScores.h"
#include "online/networkMainData.h"
#include "police/copsManager.h"
#include "run/gameManager.h"
#include "services/sharedSettings.h"

/// Whole matches in one process: each game has the real scene, and a robot plays it.
class MatchTest : public LobbyFixture {
protected:
    std::vector<std::unique_ptr<game::MatchPlayer>> robots;
    int secondsToNextLevel = 30;  ///< a fifth of the match

    void SetUp() override { host.pass(300); }  // the room's time is not that of any game

    game::networkMainData& match(size_t game) { return *game::onlinePart<game::networkMainData>(scene(game)); }
    game::matchScores& scores(size_t game) { return *game::onlinePart<game::matchScores>(scene(game)); }
    game::gameManager& run(size_t game) { return *scene(game).find<game::gameManager>("gameManager"); }
    game::copsManager& police(size_t game) { return *scene(game).find<game::copsManager>("copsManager"); }
    game::arrowManager& roles(size_t game) { return *scene(game).find<game::arrowManager>("arrowManager"); }
    game::vec3 placeOf(size_t game) { return run(game).controlled()->position(); }
    /// A player's vehicle as another game sees it.
    game::SceneObject* copyOf(size_t player, size_t witness) { return match(witness).whereIs(userID(player)); }

    template <class Condition>
    bool all(Condition&& holds) {
        for (size_t i = 0; i < games.size(); ++i)
            if (games[i] && !holds(i)) return false;
        return true;
    }

    /// That many players find one another, and their worlds stand.
    void loadMatch(size_t count) {
        openLobbies(count);
        for (size_t i = 0; i < count; ++i)
            scene(i).find<game::sharedSettings>("gameSettings")->copLevelUpTimer = secondsToNextLevel;
        for (size_t i = 0; i < count; ++i) {
            lobby(i).joinRandom();
            ASSERT_TRUE(until([&] { return lobby(i).isPlayingMultiplayer; }));
        }
        ASSERT_TRUE(until([&] { return all([&](size_t i) { return scene(i).isMatch; }); }, 60));
    }
    void startMatch(size_t count) {
        loadMatch(count);
        ASSERT_TRUE(until([&] { return all([&](size_t i) { return match(i).isPlaying; }); }, 20));
        for (size_t i = 0; i < count; ++i) robots.push_back(std::make_unique<game::MatchPlayer>(*games[i], i + 1));
    }
    /// Nobody gets in their way, and their cars stand until a key is held.
    void leaveAlone() {
        for (size_t i = 0; i < games.size(); ++i) {
            game::emptyStreets(run(i));
            scene(i).find<game::sharedSettings>("gameSettings")->disableLocalCops = true;
            police(i).disableActiveCops();
            games[i]->input.pressKey(platform::Key::s);
        }
        frames(2);
        for (const auto& game : games) game->input.releaseKey(platform::Key::s);
    }
    /// His line to the rooms stands still, or brings at once what has waited.
    void silence(size_t game, bool isSilent) {
        host.silence(static_cast<server::LineId>(games.size() + 2 * game + 1), isSilent);  // after everybody's settings
    }
    size_t wantedPlayer() {
        for (size_t i = 0; i < games.size(); ++i)
            if (roles(0).isWanted(userID(i))) return i;
        return games.size();
    }
    void play(float time) {
        for (float passed = 0; passed < time; passed += frameTime) {
            for (size_t i = 0; i < robots.size(); ++i)
                if (games[i]) robots[i]->play();
            frames(1);
        }
    }
};
