#include <algorithm>

#include "online/chatManager.h"
#include "online/networkManagerRooms.h"
#include "online/playerValue.h"
#include "services/localStringsMP.h"
#include "services/translate.h"

/// Up to three friends go into one room together. They agree by private messages; whoever gets one believes only those
/// from whom it may come, so that no stranger drags anybody anywhere.
namespace game {

namespace {

platform::Chat& chatOf(const Component& component) {
    return component.engine().network.chat;
}

bool contains(const std::vector<std::string>& list, const std::string& entry) {
    return std::find(list.begin(), list.end(), entry) != list.end();
}

}  // namespace

void chatManager::privateMessage(const std::string& from, const std::string& text) {
    engine().log.information(text + " from " + from);
    const auto words = party::split(text, '!');
    const std::string& word = words[0];
    const std::string argument = words.size() == 2 ? words[1] : "";
    const bool isLeader = from == lobby_->teamLeaderID;
    const auto* texts = find<localStringsMP>("gameSettings");

    if (word == "updateParty") {
        const auto members = party::readUpdate(text);
        if (!members || (*members)[0].userID != from || !(isLeader || (from == myID && isPartyLeader))) return;
        if (from != myID) {
            closeFriendsPanel();
            lobby_->inPartyByLeader = true;
            if (lobby_->isInLobby()) lobby_->show(networkManagerRooms::Stage::lobby);
        }
        return lobby_->updatePartyMembers(*members);
    }
    if (from == myID) return;
    if (text == party::invitation()) {
        if (!inGame && !contains(invitations_, from)) addInvitation(from);
    } else if (word == "accept") {
        const auto member = party::readAcceptance(text);
        if (!member || member->userID != from) return;
        const bool isAwaited = std::erase(invited_, from) > 0;
        if (!isAwaited && !friendList::has(engine().store, from)) return;  // answers to strangers have no end
        // The game has been started anew since it invited him, or its player follows somebody else by now.
        if (!isAwaited || !lobby_->teamLeaderID.empty()) return chatOf(*this).send(from, party::order("left", myID));
        inGame ? chatOf(*this).send(from, "gameInProgress") : addPartyMember(*member);
    } else if (text == "decline") {
        std::erase(invited_, from);
    } else if (text == "leave") {
        removePartyMember(from);
    } else if (!isLeader) {
        return;  // the rest is for leaders to say
    } else if (word == "joinRegion" && !argument.empty()) {
        savedRegion = argument;
        lobby_->connectToRegion(argument);
    } else if (word == "join" && platform::wire::isNumber(argument)) {
        lobby_->joinLeader(argument);
    } else if (word == "left") {
        playerLeftParty(from);
    } else if (text == "partyFull") {
        refused(texts ? texts->partyFullString : text);
    } else if (text == "gameInProgress") {
        refused(texts ? texts->gameAlreadyStarted : text);
    }
}

// --- invitations

void chatManager::invitePlayer(const std::string& userID) {
    if (!contains(invited_, userID)) invited_.push_back(userID);
    chatOf(*this).send(userID, party::invitation());
}

/// Friends come before strangers, of whom few may wait. A friend may ask again at once: the no may have been a slip.
/// After two refusals a moment apart no other stranger is heard: he may be the same one, under a new number.
void chatManager::addInvitation(const std::string& from) {
    constexpr size_t mostWithStrangers = 3;
    constexpr size_t mostRefusals = 1;
    const auto isFriend = [&](const std::string& userID) { return friendList::has(engine().store, userID); };
    std::erase_if(declined_, [&](const auto& no) { return no.second <= engine().clock.realNow(); });
    const bool hasRoom = declined_.size() <= mostRefusals && invitations_.size() < mostWithStrangers;
    if (!isFriend(from) && (!hasRoom || declined_.contains(from))) return;
    invitations_.push_back(from);
    std::stable_partition(invitations_.begin() + 1, invitations_.end(), isFriend);  // behind the one that shows
    showInvitation();
}

/// The first one stays until it is answered: what the player is about to accept doesn't become another's. Keys stay
/// where they are, too.
void chatManager::showInvitation() {
    invitePanel.show(!invitations_.empty());
    if (invitations_.empty()) return;
    const auto* texts = find<localStringsMP>("gameSettings");
    invitePanelText.write(shownName(engine(), nameOf(invitations_[0])) + " " +
                          (texts ? texts->invitedString : "invited you to play a game"));
}

void chatManager::forgetInvitations() {
    invitations_.clear();
    showInvitation();
}

void chatManager::acceptInvite() {
    if (invitations_.empty()) return;
    const std::string leader = invitations_[0];
    forgetInvitations();
    leaveParty();
    lobby_->partyEnded();
    publish(inParty);
    addFriend(leader);
    lobby_->teamLeaderID = leader;
    chatOf(*this).send(leader, party::acceptance(me()));
    chatOf(*this).watch({leader});  // tells at once when he is gone by now
}

void chatManager::declineInvite() {
    constexpr double holds = 5, toSeeIt = 0.5;  // s
    const double now = engine().clock.realNow();
    if (invitations_.empty() || now < declinedAt_ + toSeeIt) return;  // a hasty second press isn't for the next one
    declinedAt_ = now;
    chatOf(*this).send(invitations_[0], "decline");
    if (!friendList::has(engine().store, invitations_[0])) declined_[invitations_[0]] = now + holds;
    invitations_.erase(invitations_.begin());
    showInvitation();
}

void chatManager::refused(const std::string& why) {
    lobby_->partyEnded();
    tell(why);
}

// --- the party of this player

bool chatManager::hasParty() const {
    return !party_.empty() || !lobby_->teamLeaderID.empty();
}

party::Member chatManager::me() const {
    return {engine().network.userID, lobby_->myValue()};
}

void chatManager::addPartyMember(const party::Member& member) {
    const bool isKnown = std::any_of(party_.begin(), party_.end(),
                                     [&](const party::Member& other) { return other.userID == member.userID; });
    if (!isKnown && party_.size() >= party::mostPlayers) return chatOf(*this).send(member.userID, "partyFull");
    forgetInvitations();
    isPartyLeader = true;
    publish(inParty);
    if (party_.empty()) party_.push_back(me());
    if (!isKnown) party_.push_back(member);
    sendParty();
    savedRegion = lobby_->getCurrentRegion();
    chatOf(*this).send(member.userID, party::order("joinRegion", savedRegion));
}

/// Everybody in it, this player too, hears who is there now.
void chatManager::sendParty() {
    party_[0] = me();
    lobby_->expectedUsers.clear();
    for (const party::Member& member : party_) lobby_->expectedUsers.push_back(member.userID);
    for (const party::Member& member : party_) chatOf(*this).send(member.userID, party::update(party_));
}

void chatManager::removePartyMember(const std::string& memberID) {
    if (!isPartyLeader ||
        !std::erase_if(party_, [&](const party::Member& member) { return member.userID == memberID; }))
        return;
    engine().log.information("removing partymember: " + memberID);
    if (party_.size() > 1) return sendParty();
    lobby_->partyEnded();
}

void chatManager::teamMembersJoin(const std::vector<std::string>& members, const std::string& roomName) {
    for (const std::string& member : members)
        if (member != engine().network.userID) chatOf(*this).send(member, party::order("join", roomName));
}

void chatManager::leaveParty() {
    if (!lobby_->teamLeaderID.empty()) chatOf(*this).send(lobby_->teamLeaderID, "leave");
    for (const party::Member& member : party_)
        if (member.userID != engine().network.userID)
            chatOf(*this).send(member.userID, party::order("left", engine().network.userID));
}

void chatManager::clearParty() {
    party_.clear();
    isPartyLeader = false;
    savedRegion.clear();
    if (isConnected() && !inGame) publish(available);
}

/// He has left, or is gone.
void chatManager::playerLeftParty(const std::string& userID) {
    removePartyMember(userID);
    if (userID != lobby_->teamLeaderID) return;
    lobby_->partyEnded();
    if (!inGame) tell("party canceled");
}

// --- what the player reads

std::string chatManager::nameOf(const std::string& userID) const {
    for (const friendList::Friend& entry : friendList::all(engine().store))
        if (entry[0] == userID) return entry[1];
    return userID;
}

void chatManager::tell(const std::string& sentence) {
    messageText.write(translatedNow(engine(), sentence));
    messagePopup.show(true);
    selectForKeys(messageOk);
}

void chatManager::closeMessage() {
    messagePopup.show(false);
}

}  // namespace game
