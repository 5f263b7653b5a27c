/*
 * Shows the party in the three places of the lobby and takes a follower into his leader's room. A
 * new member list replaces the old one whole, and each redraw starts from cleared previews, so it
 * can be repeated after any change. A room that can't be joined yet waits in roomToFollow until
 * connected() picks it up.
 */
#include "online/chatManager.h"
#include "online/lobby.h"
#include "online/lobbyPreviews.h"
#include "online/partyMessages.h"
#include "platform/widgets/textInput.h"

/// How the lobby shows a party, and how its members follow their leader.
namespace game {

namespace {

// The middle name sits in an input field, others may be plain text; both kinds and an unset field
// are accepted.
void showName(const LayoutField& field, const std::string& name, int mpRank) {
    if (auto* input = field ? field->get<platform::TextInput>() : nullptr)
        input->setText(name);
    else if (field)
        field.write(shownName(field->engine(), name));
    field.colour(networkManagerRooms::getRankColor(mpRank));
}

}  // namespace

/// He may still be on his way to the leader's region: then as soon as he is there.
void networkManagerRooms::joinLeader(const std::string& roomName) {
    if (isPlayingMultiplayer) return;
    if (!rooms().isConnected()) {
        lobby_->roomToFollow = roomName;
        return;
    }
    engine().log.information("joining room: " + roomName + " on region: " + getCurrentRegion());
    lobby_->status("looking for room___");
    show(Stage::searching);
    rooms().join(roomName);
}

void networkManagerRooms::updatePartyMembers(const std::vector<party::Member>& members) {
    lobby_->team = members;
    updatePartyMemberLobbyVisuals();
}

/// The leader, or the player alone, in the middle; the others beside him, the same for all.
void networkManagerRooms::updatePartyMemberLobbyVisuals() {
    // In a room the previews belong to its players, so the party must not draw over them.
    if (isPlayingMultiplayer || !object().isActive()) return;
    lobbyPreviews& previews = *lobby_->previews;
    previews.clearAll();
    const bool hasTeam = !lobby_->team.empty();
    const playerValue& middle = hasTeam ? lobby_->team[0].value : lobby_->mine;
    const bool isMine = !hasTeam || lobby_->team[0].userID == engine().network.userID;

    previews.enableSingleCam(middle, false);
    showName(lobby_->myName, middle.name, middle.mpRank);
    // A follower sees his leader's name in this field, so he must not be able to edit it.
    if (auto* input = lobby_->myName ? lobby_->myName->get<platform::TextInput>() : nullptr)
        input->interactable = !inPartyByLeader;
    Lobby::showRank(lobby_->myRankObj, middle.mpRank);
    lobby_->myIDText.show(isMine);

    const struct {
        const LayoutField &name, &rank, &mine, &add;
    } sides[] = {{lobby_->friend1Name, lobby_->friend1RankObj, lobby_->friend1Mine, lobby_->addBtn1},
                 {lobby_->friend2Name, lobby_->friend2RankObj, lobby_->friend2Mine, lobby_->addBtn2}};
    for (size_t i = 0; i < std::size(sides); ++i) {
        // The middle holds team[0], so side i shows team[i + 1]. With two members, side 0 gets
        // team[1] and side 1 gets null, which empties it.
        const playerValue* member = lobby_->team.size() > i + 1 ? &lobby_->team[i + 1].value : nullptr;
        sides[i].mine.show(member && lobby_->team[i + 1].userID == engine().network.userID);
        showName(sides[i].name, member ? member->name : "", member ? member->mpRank : 0);
        Lobby::showRank(sides[i].rank, member ? member->mpRank : -1);
        // Only a free place offers to add somebody, and only to a leader or a player on his own.
        sides[i].add.show(!member && isMine && lobby_->chat->isConnected());
        if (member) previews.setupMember(*member, static_cast<int>(i) + 1, false);
    }
}

void networkManagerRooms::partyEnded() {
    teamLeaderID.clear();
    inPartyByLeader = false;
    expectedUsers.clear();
    lobby_->roomToFollow.clear();
    lobby_->team.clear();
    lobby_->chat->clearParty();
    // Refreshes the same stage, now that inPartyByLeader is false, so that the buttons hidden from
    // a follower return.
    if (stage_ == Stage::lobby || stage_ == Stage::offline) show(stage_);
    updatePartyMemberLobbyVisuals();
}

}  // namespace game
