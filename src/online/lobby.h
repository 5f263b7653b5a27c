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

    // --- the count-down
    bool canCountDown = false;
    double startsAt = 0;      ///< s of the room's time; 0: nothing is counted down
    float timeLeft() const;   ///< s
    bool isClosing = false;   ///< the master has asked the service to let nobody else in
    bool fixPlayers = false;  ///< the roster no longer follows the room

    // --- the layout
    LayoutField multiplayerStatusInfo{owner, "multiplayerStatusInfo"};  ///< one line: what is going on
    LayoutField playersOnlineText{owner, "playersOnlineText"};
    LayoutField btnRandom{owner, "btnRandom"};  ///< finds a match
    LayoutField btnLeave{owner, "btnLeave"};
    LayoutField btnLeaveRoom{owner, "btnLeaveRoom"};
    LayoutField myName{owner, "myName"};
    LayoutField myRankObj{owner, "myRankObj"};
    LayoutField myIDText{owner, "myIDText"}, myIDForFriends{owner, "myIDForFriends"};
    LayoutField acceptInvite{owner, "acceptInvite"};
    LayoutField friendInputField{owner, "friendInputField"};
    LayoutField friend1Name{owner, "friend1Name"}, friend1RankObj{owner, "friend1RankObj"};
    LayoutField friend2Name{owner, "friend2Name"}, friend2RankObj{owner, "friend2RankObj"};
    LayoutField friend1Mine{owner, "friend1Mine"}, friend2Mine{owner, "friend2Mine"};  ///< mark the player himself
    LayoutField addBtn1{owner, "addBtn1"}, addBtn2{owner, "addBtn2"};
    LayoutField waitingInfo{owner, "waitingInfo"};      ///< the count-down
    LayoutField roomCount{owner, "roomCount"};          ///< players of the room's places
    LayoutField enoughPlayers{owner, "enoughPlayers"};  ///< says how many it takes
    LayoutField matchRules{owner, "matchRules"};        ///< in the same place, while it counts down
    LayoutField bgRoomLobby{owner, "bgRoomLobby"};
    LayoutField selectedImage{owner, "selectedImage"};  ///< what the player has become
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

    /// The part of a slot of that name, such as "itemName3".
    SceneObject* part(const char* name, int slot) const {
        return owner->object().findNamed(name + std::to_string(slot));
    }
    void showTile(int slot, std::string_view sprite, float opacity = 1) const;
    void introduce() const;      ///< tells the room who the player is
    void keepSelection() const;  ///< keys and gamepads always have where to begin
    void status(std::string_view english) const {
        multiplayerStatusInfo.write(translatedNow(owner->engine(), english));
    }
    static void showRank(SceneObject* icon, int mpRank);  ///< -1: none
};

}  // namespace game
