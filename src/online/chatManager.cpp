/*
 * Keeps the chat connection, the player's published status and the rows of the friends panel in
 * step. Once connected, `chatConnected` takes the user id, rebuilds the rows from the store, asks
 * the chat to watch those friends and publishes the player's own status. What the chat then
 * reports arrives in `friendSeen`, which updates the store, the row and, if somebody is gone, the
 * party. Status changes go through `publish`, so that hiding is respected in one place. The lobby
 * beside this component is told when a party ends.
 */
#include "online/chatManager.h"

#include "online/networkManagerRooms.h"
#include "online/playerValue.h"
#include "online/setupFriendItem.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/textInput.h"
#include "services/inputRouter.h"
#include "services/translate.h"

/// The connection to friends, and their list.
namespace game {

namespace {

constexpr size_t lengthOfID = 8;

/// Who he says he is; none if he says nothing. The name may hold anything but its rank, which comes last.
std::optional<friendList::Friend> introduced(const platform::wire::Presence& presence) {
    // The last comma divides the message, so "Ann,Lee,12" gives the name "Ann,Lee" and the rank
    // "12".
    const size_t comma = presence.message.rfind(',');
    if (comma == std::string::npos) return {};
    const std::string rank = presence.message.substr(comma + 1);
    // A rank is one or two digits. With anything else, such as "" or "100", the whole introduction
    // is dropped, name included.
    if (rank.empty() || rank.size() > 2 || rank.find_first_not_of("0123456789") != std::string::npos) return {};
    return friendList::Friend{presence.userID, cleanName(presence.message.substr(0, comma)), rank, "active"};
}

}  // namespace

chatManager::chatManager() {
    offer("openFriendsPanel", &chatManager::openFriendsPanel);
    offer("closeFriendsPanel", &chatManager::closePanel);
    offer("checkPlayerIDInput", &chatManager::checkPlayerIDInput);
    offer("endPlayerIDInput", &chatManager::endPlayerIDInput);
    offer("addPlayer", &chatManager::addPlayer);
    offer("changeMyStatus", &chatManager::changeMyStatus);
    offer("acceptInvite", &chatManager::acceptInvite);
    offer("declineInvite", &chatManager::declineInvite);
    offer("closeMessage", &chatManager::closeMessage);
}

void chatManager::onCreate() {
    // The lobby is looked up before this object starts to listen, because the chat's handlers use
    // it without checking. It has to sit on the same object.
    lobby_ = get<networkManagerRooms>();
    engine().network.chat.listeners.add(*this);
}

// --- the connection

/// A party stays together, even if most friends are elsewhere again.
void chatManager::connectToChat() {
    // Connects anew even when a connection exists, unless there is a party to keep.
    if (!isConnected() || !hasParty()) engine().network.chat.connect();
    showLoading(!isConnected());
}

/// Where the keys will be that ask friends into the party.
void chatManager::showLoading(bool isOn) {
    for (const LayoutField* mark : {&loadingAdd1, &loadingAdd2}) mark->show(isOn);
}

void chatManager::disconnect() {
    engine().network.chat.disconnect();
    for (const LayoutField* message : {&reconnectChatPanel, &messagePopup}) message->show(false);
    forgetInvitations();
}

bool chatManager::isConnected() const {
    return engine().network.chat.isConnected();
}

void chatManager::chatConnected() {
    // Taken at each connection, since `privateMessage` compares it with the sender to recognise
    // the player's own messages.
    myID = engine().network.userID;
    reconnectChatPanel.show(false);
    showLoading(false);
    updateFriendList();
    setAvailable();
    lobby_->updatePartyMemberLobbyVisuals();
}

/// Alone in the lobby the player need not care: it comes back by itself. A party sees him gone, wherever he is.
void chatManager::chatDisconnected(const platform::Ending& ending) {
    reconnectChatPanel.show(false);
    showLoading(false);
    // Remembered before the party is ended, because the answer is needed again below to choose
    // between a message and a quiet reconnect.
    const bool hadParty = hasParty();
    if (hadParty) lobby_->partyEnded();
    lobby_->updatePartyMemberLobbyVisuals();
    // In a game, or when the connection was ended for a reason other than a loss, the player is
    // told nothing and no new attempt is made.
    if (inGame || ending.why != platform::Ending::Why::lost) return;
    // With the rooms' connection gone as well, even a player without a party gets the message
    // instead of a new attempt.
    if (hadParty || !engine().network.rooms.isConnected()) return tell("connection to friends timed out");
    reconnectChatPanel.show(true);
    engine().network.chat.connect();
}

/// Who wants to appear offline always does. Friends see that he may be asked again.
void chatManager::publish(Status status, std::optional<std::string> message) {
    declined_.clear();
    const bool isHidden = engine().store.getInt("mpStatus") == 1;
    // A hidden player's message is withheld along with his status, so that his name and rank don't
    // give him away.
    engine().network.chat.setStatus(isHidden ? offline : status, isHidden ? std::nullopt : std::move(message));
}

void chatManager::setAvailable() {
    const platform::Store& store = engine().store;
    // The same form that `introduced` takes apart on the friend's side, such as "Ann,12".
    publish(available, store.getText("guestName") + "," + std::to_string(store.getInt("mpRank")));
}

void chatManager::setInGame() {
    inGame = true;
    closeFriendsPanel();  // a member may have it open when his leader finds a room
    forgetInvitations();
    publish(inParty);
}

void chatManager::leaveGame() {
    inGame = false;
    // Without a connection nothing needs to be published here: `chatConnected` does so when it is
    // back.
    if (isConnected()) setAvailable();
}

void chatManager::changeMyStatus() {
    // A leader can't hide while others are in his party; the press has no effect.
    if (isPartyLeader) return;
    engine().store.set("mpStatus", 1 - engine().store.getInt("mpStatus"));
    showStatusButton();
    // This serves for hiding too: `publish` reads the value just stored and turns available into
    // offline.
    setAvailable();
}

/// It reads what his friends see.
void chatManager::showStatusButton() {
    const bool isVisible = engine().store.getInt("mpStatus") != 1;
    statusButton.write(isVisible ? translatedNow(engine(), "online") : translatedNow(engine(), 199, "offline"));
    if (auto* key = statusButton ? statusButton->get<platform::Selectable>() : nullptr)
        platform::setFace(*key, isVisible ? "button" : "buttonRed");
}

// --- friends

setupFriendItem* chatManager::item(const std::string& userID) const {
    if (!friendContentHolder) return nullptr;
    for (SceneObject* row : friendContentHolder->children())
        if (auto* item = row->get<setupFriendItem>(); item && item->userID == userID) return item;
    return nullptr;
}

void chatManager::show(const friendList::Friend& entry) {
    // A friend who already has a row gets it filled in again, so showing him twice makes no second
    // one.
    setupFriendItem* row = item(entry[0]);
    if (!row && friendContentHolder) {
        SceneObject* made = scene().spawn(engine().resources.load("screens/friendRow"));
        if (!made) return;
        made->setParent(friendContentHolder, false);
        made->setLocalScale(vec3(1));
        row = made->get<setupFriendItem>();
    }
    if (row) row->setUp(entry);
    noFriends.show(false);
}

/// Down leads from the number to the friends who can be invited: their buttons stand too far aside to be found from it.
void chatManager::linkRows() {
    auto* above = friendInputField ? friendInputField->get<platform::Selectable>() : nullptr;
    for (SceneObject* row : friendContentHolder->children()) {
        SceneObject* button = row->findNamed("inviteBtn");
        auto* next = button ? button->get<platform::Selectable>() : nullptr;
        if (above) above->navigation.down = next;
        above = next;
    }
    if (above) above->navigation.down = nullptr;
}

void chatManager::updateFriendList() {
    std::vector<std::string> userIDs;
    if (friendContentHolder) {
        // The rows get a variable of their own, because destroying them may change the holder's
        // children during the loop.
        const auto rows = friendContentHolder->children();
        for (SceneObject* row : rows) row->destroy();
    }
    // Shown first and hidden again by `show` as soon as one friend has a row, so it stays only for
    // an empty list.
    noFriends.show(true);
    for (const friendList::Friend& entry : friendList::all(engine().store)) {
        show(entry);
        userIDs.push_back(entry[0]);
    }
    if (!userIDs.empty()) engine().network.chat.watch(userIDs);
}

void chatManager::addFriend(const std::string& playerID) {
    // A known friend keeps his stored name and rank. A new one, say 12345678, is called
    // "player12345678" with rank 0 until `friendSeen` learns who he is.
    if (!friendList::has(engine().store, playerID)) addByDeeplink(playerID, "player" + playerID, "0");
}

// Unlike `addFriend`, this doesn't ask whether he is known already: the given name and rank go to
// the store and into his row.
void chatManager::addByDeeplink(const std::string& playerID, const std::string& playerName,
                                const std::string& playerRank) {
    const friendList::Friend entry{playerID, cleanName(playerName), playerRank, "active"};
    friendList::keep(engine().store, entry);
    show(entry);
    engine().network.chat.watch({playerID});
}

void chatManager::checkPlayerIDInput(std::string playerID) {
    // Only the length is checked, not whether such a player exists.
    addBtnSuccess.show(playerID.size() == lengthOfID);
}

/// Enter adds him; whoever points elsewhere may have changed his mind.
void chatManager::endPlayerIDInput() {
    if (engine().input.typedText().ends_with('\n')) addPlayer();
}

void chatManager::addPlayer() {
    auto* input = friendInputField ? friendInputField->get<platform::TextInput>() : nullptr;
    // Checked again here, because Enter leads to this method without the button that
    // `checkPlayerIDInput` shows or hides.
    if (!input || input->text().size() != lengthOfID) return;
    addFriend(input->text());
    input->setText("");
    checkPlayerIDInput("");
}

void chatManager::friendSeen(const platform::wire::Presence& presence) {
    const auto entry = introduced(presence);
    if (setupFriendItem* row = item(presence.userID)) {
        // Without a readable introduction the row keeps the name and rank it had, and only the
        // status changes.
        if (entry) {
            friendList::keep(engine().store, *entry);
            row->setUp(*entry);
        }
        // A lost connection outweighs the status that came with it.
        row->setStatus(presence.isConnected ? presence.status : offline);
        linkRows();
    }
    // Outside the row's block, so that a party member or leader without a row is noticed too when
    // he goes.
    if (!presence.isConnected) playerLeftParty(presence.userID);
}

void chatManager::openFriendsPanel() {
    friendsPanel.show(true);
    showStatusButton();
    selectForKeys(friendInputField);
}

/// Or Enter would use what lies below.
void chatManager::selectForKeys(const LayoutField& widget) const {
    const auto* router = find<inputRouter>("controllerManager");
    if (router && router->hasUsedController) widget.select();
}

bool chatManager::closeFriendsPanel() {
    // Asked before hiding, so the caller learns whether there was anything to close.
    const bool wasOpen = friendsPanel.isShown();
    friendsPanel.show(false);
    return wasOpen;
}

// The same without a result, for the name "closeFriendsPanel" that the constructor offers to the
// layout.
void chatManager::closePanel() {
    closeFriendsPanel();
}

}  // namespace game
