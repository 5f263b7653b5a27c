/*
 * Fills one friend's row and keeps it in order among its siblings. setUp stores the user ID that
 * inviteById later hands to the chat, so it has to come first. setStatus shows either the invite
 * button or a status text, then moves the row to its place.
 */
#include "online/setupFriendItem.h"

#include <algorithm>
#include <cstdlib>

#include "online/chatManager.h"
#include "online/dontDestroyV2.h"
#include "online/networkManagerRooms.h"
#include "online/playerValue.h"
#include "platform/widgets/spriteImage.h"
#include "services/localStringsMP.h"

namespace game {

namespace {

constexpr vec4 offlineColour(1, 0.4f, 0.35f, 1), inGameColour(1, 0.6f, 0.2f, 1), invitedColour(0.6f, 0.66f, 0.8f, 1);

}  // namespace

setupFriendItem::setupFriendItem() {
    offer("inviteById", &setupFriendItem::inviteById);
}

void setupFriendItem::setUp(const std::vector<std::string>& info) {
    userID = info[0];
    // atoi gives 0 for text that is no number; the clamp keeps other ranks below rankCount.
    const int rank = std::clamp(std::atoi(info[2].c_str()), 0, rankCount - 1);
    playerName.write(shownName(engine(), info[1]));
    playerName.colour(networkManagerRooms::getRankColor(rank));
    if (auto* image = icon ? icon->get<platform::SpriteImage>() : nullptr)
        image->sprite = engine().interface.sprites.find("rank." + std::to_string(rank));
}

/// Free friends first, then those who play; whoever goes offline stands last.
void setupFriendItem::setStatus(int statusID) {
    const auto* texts = find<localStringsMP>("gameSettings");
    const bool isFree = statusID == chatManager::available, isPlaying = statusID == chatManager::inParty;
    const bool isOffline = !isFree && !isPlaying;
    priority = isFree ? 0 : isPlaying ? 1 : 2;
    inviteBtn.show(isFree);
    state.show(!isFree);
    if (texts) {
        inviteBtn.write(texts->inviteString);
        state.write(isPlaying ? texts->ingameString : texts->offlineString);
    }
    state.colour(isPlaying ? inGameColour : offlineColour);

    const SceneObject* list = object().parent();
    if (!list) return;
    int place = 0;
    // Counts the rows that stay ahead. With others at 0, 1, 1 and 2, a row of priority 1 gets
    // place 1, before its equals, while an offline one passes all four and gets place 4.
    for (SceneObject* row : list->children()) {
        const auto* other = row->get<setupFriendItem>();
        if (other && other != this && (isOffline || other->priority < priority)) ++place;
    }
    object().setSiblingIndex(place);
}

void setupFriendItem::inviteById() {
    auto* online = find<dontDestroyV2>("networkManager");
    auto* chat = online && online->multiplayerCanvas ? online->multiplayerCanvas->get<chatManager>() : nullptr;
    // The button is hidden once an invitation is out, so a second call sends nothing until
    // setStatus shows it again.
    if (!chat || !inviteBtn.isShown()) return;
    chat->invitePlayer(userID);
    inviteBtn.show(false);
    state.show(true);
    if (const auto* texts = find<localStringsMP>("gameSettings")) state.write(texts->invitedStatusString);
    state.colour(invitedColour);
}

}  // namespace game
