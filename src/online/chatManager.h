#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/game.h"
#include "core/layoutFields.h"
#include "online/friendList.h"
#include "online/partyMessages.h"
#include "platform/network/chat.h"

namespace game {

class networkManagerRooms;
class setupFriendItem;

/// Friends, whether they are free, and the party that they form (beside the lobby). The list of friends lies in the
/// player's progress.
class chatManager : public Component, public LayoutFields, public platform::ChatEvents {
public:
    enum Status { offline = 0, available = 2, inParty = 6 };

    bool inGame = false;         ///< sits in a room: invitations don't reach him
    bool isPartyLeader = false;  ///< others have come to the player's party
    std::string savedRegion;     ///< where the party plays
    std::string myID;            ///< by which friends know him while it is connected

    // --- the connection
    void connectToChat();
    void disconnect();
    bool isConnected() const;
    void setAvailable();  ///< tells his friends who he is, and that he is free
    void setInGame();
    void leaveGame();
    void changeMyStatus();  ///< appears offline, or no longer

    // --- friends
    void updateFriendList();
    void addFriend(const std::string& playerID);
    void addByDeeplink(const std::string& playerID, const std::string& playerName, const std::string& playerRank);
    void checkPlayerIDInput(std::string playerID);
    void endPlayerIDInput();
    void addPlayer();  ///< the one whose number was typed
    void openFriendsPanel();
    bool closeFriendsPanel();  ///< false when it was not open

    // --- the party (chatManager_party.cpp)
    void invitePlayer(const std::string& userID);
    void acceptInvite();
    void declineInvite();
    void teamMembersJoin(const std::vector<std::string>& members, const std::string& roomName);
    void leaveParty();  ///< tells the others
    void clearParty();  ///< forgets them
    void tell(const std::string& sentence);

    chatManager();
    void onCreate() override;

    void chatConnected() override;
    void chatDisconnected(const platform::Ending& ending) override;
    void friendSeen(const platform::wire::Presence& presence) override;
    void privateMessage(const std::string& from, const std::string& text) override;

private:
    void publish(Status status, std::optional<std::string> message = {});
    setupFriendItem* item(const std::string& userID) const;
    void show(const friendList::Friend& entry);
    void linkRows();
    void showStatusButton();
    void showLoading(bool isOn);
    void selectForKeys(const LayoutField& widget) const;
    void closePanel();

    bool hasParty() const;
    party::Member me() const;
    void addPartyMember(const party::Member& member);
    void removePartyMember(const std::string& memberID);
    void sendParty();
    void playerLeftParty(const std::string& userID);
    void refused(const std::string& why);
    void addInvitation(const std::string& from);
    void showInvitation();
    void forgetInvitations();
    void closeMessage();
    std::string nameOf(const std::string& userID) const;

    Ref<networkManagerRooms> lobby_;
    std::vector<std::string> invited_;        // by this player, and have not accepted yet
    std::vector<party::Member> party_;        // that he leads, himself first; empty: none
    std::vector<std::string> invitations_;    // by whom; the first one shows
    std::map<std::string, double> declined_;  // of which strangers; s of real time, until when it holds
    double declinedAt_ = -1;                  // s of real time

    LayoutField friendsPanel{this, "friendsPanel"};
    LayoutField friendInputField{this, "friendInputField"};
    LayoutField addBtnSuccess{this, "addBtnSuccess"};  // the number may be one
    LayoutField friendContentHolder{this, "friendContentHolder"};
    LayoutField noFriends{this, "noFriends"};
    LayoutField statusButton{this, "statusButton"};
    LayoutField invitePanel{this, "invitePanel"}, invitePanelText{this, "invitePanelText"};
    LayoutField messagePopup{this, "messagePopup"}, messageText{this, "messageText"}, messageOk{this, "messageOk"};
    LayoutField reconnectChatPanel{this, "reconnectChatPanel"};
    LayoutField loadingAdd1{this, "loadingAdd1"}, loadingAdd2{this, "loadingAdd2"};
};

}  // namespace game
