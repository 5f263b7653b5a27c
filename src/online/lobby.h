#pragma once

#include "online/networkManagerRooms.h"
#include "online/partyMessages.h"
#include "online/playerValue.h"
#include "services/translate.h"

namespace game {

/// What only the lobby knows: its widgets, and how far it has come. The sources of networkManagerRooms share it.
struct networkManagerRooms::Lobby {
    explicit Lobby(networkManagerRooms* owner) : owner(owner) {}

    networkManagerRooms* owner;
    Ref<lobbyPreviews> previews;
    Ref<chatManager> chat;
    Ref<networkMainData> match;

    playerValue mine;                             ///< as last published
    std::array<playerValue, slots> playerValues;  ///< by slot
    std::string roomToFollow;                     ///< the leader's, until the player is connected again
    std::vector<party::Member> team;              ///< the leader first; empty: no party

    double awaitedSince = 0;  ///< s of the room's time, the master's next step; 0: nobody waits for him

    // --- the layout
    LayoutField multiplayerStatusInfo{owner, "multiplayerStatusInfo"};  ///< one line: what is going on
    LayoutField playersOnlineText{owner, "playersOnlineText"};
    LayoutField btnRandom{owner, "btnRandom"};  ///< finds a match
    LayoutField btnLeave{owner, "btnLeave"};
    LayoutField btnLeaveRoom{owner, "btnLeaveRoom"};
    LayoutField myName{owner, "myName"};
    LayoutField myRankObj{owner, "myRankObj"};
    LayoutField creditsText{owner, "creditsText"};
    LayoutField myIDText{owner, "myIDText"}, myIDForFriends{owner, "myIDForFriends"};
    LayoutField friendInputField{owner, "friendInputField"};
    LayoutField friend1Name{owner, "friend1Name"}, friend1RankObj{owner, "friend1RankObj"};
    LayoutField friend2Name{owner, "friend2Name"}, friend2RankObj{owner, "friend2RankObj"};
    LayoutField friend1Mine{owner, "friend1Mine"}, friend2Mine{owner, "friend2Mine"};  ///< mark the player himself
    LayoutField addBtn1{owner, "addBtn1"}, addBtn2{owner, "addBtn2"};
    LayoutField waitingInfo{owner, "waitingInfo"};  ///< whom the room waits for, then the count-down
    LayoutField bgRoomLobby{owner, "bgRoomLobby"};
    LayoutField selectedImage{owner, "selectedImage"}, selectedCard{owner, "selectedCard"};  ///< what he has become
    LayoutField selectedName{owner, "selectedName"}, selectedRank{owner, "selectedRank"};
    LayoutField selectedWanted{owner, "selectedWanted"}, selectedLE{owner, "selectedLE"};

    // --- shown by stage
    LayoutField lobbyBack{owner, "lobbyBack"}, lobbyFront{owner, "lobbyFront"}, lobbyFriends{owner, "lobbyFriends"};
    LayoutField lobbyStage{owner, "lobbyStage"};  ///< where the models stand
    LayoutField lobbyMusic{owner, "lobbyMusic"};
    LayoutField mpCam{owner, "mpCam"}, mpCamGameOver{owner, "mpCamGameOver"};
    LayoutField podiumBack{owner, "podiumBack"}, podiumScreen{owner, "podiumScreen"};
    LayoutField home{owner, "lobbyHome"}, room{owner, "lobbyRoom"}, loadingIcon{owner, "loadingIcon"};
    LayoutField waitForText{owner, "waitForText"}, newVersionPanel{owner, "newVersionPanel"};
    LayoutField serverFullPanel{owner, "serverFullPanel"}, friendsBtn{owner, "friendsBtn"};
    LayoutField partyPlaces{owner, "partyPlaces"};  ///< the keys beside the player
    LayoutField seasonPass{owner, "seasonPass"};
    LayoutField proPassBtn{owner, "proPassBtn"}, freePassBtn{owner, "freePassBtn"};  ///< from one track to the other

    /// The part of a slot of that name, such as "itemName3".
    SceneObject* part(const char* name, int slot) const {
        return owner->object().findNamed(name + std::to_string(slot));
    }
    void showTile(int slot, std::string_view sprite, float opacity = 1) const;
    void introduce() const;                 ///< tells the room who the player is
    void keepSelection() const;             ///< keys and gamepads always have where to begin
    std::string waitingForPlayers() const;  ///< in the player's language
    void status(const std::string& text) const { multiplayerStatusInfo.write(text); }
    static void showRank(SceneObject* icon, int mpRank);  ///< -1: none
};

}  // namespace game
