/*
 * Brings up several games side by side in one process and takes them as far as the lobby, where
 * tests address each by its index. openLobbies adds the games that are lacking, lets a second pass
 * and then connects one after another. The helpers look a part up anew in the game's scene at each
 * call and use it unchecked, so that scene must hold it by then.
 */
#pragma once

#include <string>

#include "matchPlayer.h"
#include "online/chatManager.h"
#include "online/dontDestroyV2.h"
#include "online/networkManagerRooms.h"
#include "onlineFixture.h"
#include "platform/widgets/text.h"

/// Games with the real lobby. There is no world behind it, so that many find room in one process.
class LobbyFixture : public OnlineTest {
protected:
    void fill(platform::Engine& game) override {
        // Set before the lobby loads. The rank depends on how many games there are by then and
        // wraps after 12: a count of 13 gives 0 again.
        game.store.set("mpRank", static_cast<int>(games.size() % 13));
        game::loadLobby(game);
    }

    platform::Scene& scene(size_t game) { return games[game]->scene; }
    game::networkManagerRooms& lobby(size_t game) { return *game::onlinePart<game::networkManagerRooms>(scene(game)); }
    game::chatManager& chat(size_t game) { return *game::onlinePart<game::chatManager>(scene(game)); }
    const std::string& userID(size_t game) { return games[game]->network.userID; }

    void openLobbies(size_t count) {
        while (games.size() < count) addGame();
        seconds(1);
        for (size_t i = 0; i < count; ++i) openLobby(i);
    }
    void openLobby(size_t game) {
        scene(game).find<game::dontDestroyV2>("networkManager")->connectToMultiplayer();
        ASSERT_TRUE(until([&] { return lobby(game).isInLobby() && chat(game).isConnected(); }));
    }
    platform::SceneObject* widget(size_t game, const std::string& name) { return lobby(game).object().findNamed(name); }
    std::string text(size_t game, const std::string& name) {
        return widget(game, name)->getInChildren<platform::Text>(true)->text;
    }
    /// What a game shows of a room: each player's name, and whose models stand there.
    std::string board(size_t game) {
        // A slot with an empty ID adds nothing; a player Ann of rank 3 adds "Ann:3 ".
        std::string all;
        for (int slot = 0; slot < game::networkManagerRooms::slots; ++slot)
            if (!lobby(game).playerIDs[slot].empty())
                all += text(game, "itemName" + std::to_string(slot)) + ':' +
                       std::to_string(lobby(game).playerRanks[slot]) + ' ';
        return all;
    }
};
