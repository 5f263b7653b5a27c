#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "core/game.h"
#include "core/layoutFields.h"
#include "platform/network/rooms.h"

namespace game {

class chatManager;
class lobbyPreviews;
class networkMainData;
class sharedSettings;
struct playerValue;

namespace party {
struct Member;
}

/// The lobby of the online mode and its rooms: connects, finds a room, shows who is there, follows the leader of a
/// party, and starts the match. Its sources are split by topic.
class networkManagerRooms : public Component, public LayoutFields, public platform::RoomEvents {
public:
    static constexpr int slots = 16;  ///< players in a room at most

    /// Where the player stands between the main screen and a match; what shows follows from it.
    enum class Stage : unsigned {
        offline,
        connecting,
        oldVersion,
        full,
        lobby,
        searching,
        room,
        starting,
        match,
        podium
    };

    // --- the room and its match
    int levelID = 0;                           ///< map seed of the room, the same for all its players
    int playersAmount = 0;                     ///< players of the match
    int myPosition = 0;                        ///< slot of the local player
    bool isPlayingMultiplayer = false;         ///< sits in a room
    bool currentlyWanted = false;              ///< the local player starts as wanted
    std::array<std::string, slots> playerIDs;  ///< user id by slot; empty where nobody sits
    std::array<int, slots> playerRanks{};      ///< by slot
    std::vector<int> publicWantedIDs;          ///< slots of the wanted players; -10 marks an empty entry
    Colour copColor{50, 90, 220, 255};         ///< police cars' paint
    Colour copColorDark{24, 40, 110, 255};     ///< the same, darker parts

    // --- the lobby
    std::string teamLeaderID;  ///< whose party the player has joined; empty: nobody's
    bool inPartyByLeader = false;
    std::vector<std::string> expectedUsers;  ///< the party that the player leads, himself included

    void openMenu(bool afterGame);
    void exitMP();  ///< back to the main screen
    void joinRandom();
    void leaveRoom();
    void disconnectFromMP();  ///< leaves the online mode
    void disconnectOnGameOver();
    void changeNickname(std::string name);
    void rankChanged();  ///< the player has a new one
    void connectToRegion(const std::string& regionID);
    std::string getCurrentRegion() const;
    bool isInLobby() const { return stage_ == Stage::lobby; }
    bool isWaiting() const { return stage_ == Stage::room; }
    bool isStarting() const { return stage_ == Stage::starting; }
    void show(Stage stage);
    void coverScreen() const;  ///< after a match nothing lies behind the lobby

    // --- who is there
    void setupPlayers();
    static vec4 getRankColor(int mpRank);
    const playerValue& myValue() const;                            ///< as last published
    const playerValue* playerWith(std::string_view userID) const;  ///< none for a stranger

    // --- the start of a match
    void pickWanted(const std::vector<int>& wantedIDs);  ///< everybody sees who is wanted; then the match loads

    // --- the party
    void joinLeader(const std::string& roomName);
    void updatePartyMembers(const std::vector<party::Member>& members);
    void updatePartyMemberLobbyVisuals();
    void partyEnded();  ///< the player is on his own again

    networkManagerRooms();
    ~networkManagerRooms() override;
    void onCreate() override;
    void onFrame() override;
    void onApplicationPause(bool paused) override;

    // --- what the service tells
    void connected() override;
    void disconnected(const platform::Ending& ending) override;
    void roomJoined() override;
    void roomNotJoined(platform::wire::JoinFailure why) override;
    void roomLeft() override;
    void playerEntered(const platform::RoomPlayer& player) override;
    void playerChanged(const platform::RoomPlayer& player) override;
    void playerLeft(const platform::RoomPlayer& player) override;
    void masterChanged() override;

private:
    struct Lobby;  // what only the lobby knows

    platform::Rooms& rooms() const;
    sharedSettings* settings() const;

    // networkManagerRooms.cpp
    void Connect(const std::string& region = {});
    void takeID();
    void showID() const;
    void checkPlayerCount();
    void back();
    void loadGame();
    void resetRoom();

    // networkManagerRooms_roster.cpp
    void setPlayerVariables();
    void setupAll();
    void clearSlot(int slot);

    // networkManagerRooms_start.cpp
    void countDown();
    const platform::RoomPlayer* playerAt(int slot) const;
    void setupWantedAndStart();
    void replaceWanted(const std::string& leaverID);
    void awaitMaster();
    Routine reveal();

    Stage stage_ = Stage::offline;
    double wentBackAt_ = -1;  // s of real time
    std::unique_ptr<Lobby> lobby_;
};

}  // namespace game
