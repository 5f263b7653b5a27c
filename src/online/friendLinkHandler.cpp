/*
 * Turns an opened link into a friend: the text is split at question marks, checked, and given to
 * the chat if that is active, or else stored directly.
 */
#include "online/friendLinkHandler.h"

#include "core/onlinePart.h"
#include "online/chatManager.h"
#include "online/friendList.h"
#include "online/playerValue.h"

namespace game {

void friendLinkHandler::onCreate() {
    if (const std::string& link = engine().tables.get<OpenedLink>().text; !link.empty()) onDeepLinkActivated(link);
}

void friendLinkHandler::onDeepLinkActivated(const std::string& url) {
    const auto parts = party::split(url, '?');
    // Missing parts become empty texts; an empty number gets no further than the length check
    // below.
    const std::string name = parts.size() > 1 ? cleanName(parts[1]) : "", userID = parts.size() > 2 ? parts[2] : "";
    if (friendList::has(engine().store, userID)) return engine().log.information("friend already added");
    if (userID.size() != 8) return engine().log.information("invalid ID");
    // Only the plain form of a known rank replaces this: "07" or nothing at all leaves "0".
    std::string rank = "0";
    for (int known = 0; known < rankCount; ++known)
        if (parts.size() > 3 && parts[3] == std::to_string(known)) rank = parts[3];

    auto* chat = onlinePart<chatManager>(scene());
    if (chat && chat->object().isActive())
        chat->addByDeeplink(userID, name, rank);
    else
        friendList::keep(engine().store, {userID, name, rank, "active"});
}

}  // namespace game
