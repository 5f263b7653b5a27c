/*
 * Sends chat messages through a session of its own and tells the listeners what comes back.
 * Sending only hands a message to the session; receive() fetches the replies and, last, the news
 * that the session has ended.
 */
#include "platform/network/chat.h"

#include <algorithm>

#include "platform/engine.h"

namespace platform {

/// Whoever had to go to a later region looks again whether the first one stands.
void Chat::connect() {
    const std::vector<ServiceRegion>& regions = network_.regions;
    const bool isElsewhere = regions.size() > 1 && session_.region() != regions.front().code;
    if (!isConnected() || isElsewhere) session_.open(network_.places({}));
}

void Chat::send(const std::string& userID, const std::string& text) {
    session_.say(wire::SendPrivate{userID, text});
}

void Chat::watch(const std::vector<std::string>& userIDs) {
    constexpr size_t atOnce = 100;  // a message holds no more than a reader takes
    // 250 IDs go out as 100, 100 and 50; an empty list sends nothing.
    for (size_t i = 0; i < userIDs.size(); i += atOnce)
        session_.say(wire::WatchFriends{{userIDs.begin() + static_cast<long>(i),
                                         userIDs.begin() + static_cast<long>(std::min(i + atOnce, userIDs.size()))}});
}

void Chat::setStatus(int status, std::optional<std::string> message) {
    // The flag says that no message was given, which keeps an empty one distinct: that replaces
    // the old message.
    session_.say(wire::SetStatus{status, !message, message.value_or("")});
}

void Chat::receive() {
    // Asked before each notice, since a listener may start a load; the remaining notices then wait
    // in the session.
    while (!network_.engine().scene.isLoading()) {
        const auto notice = session_.hear();
        if (!notice) break;
        if (std::holds_alternative<wire::Welcome>(*notice)) listeners.tell(&ChatEvents::chatConnected);
        if (const auto* seen = std::get_if<wire::FriendsSeen>(&*notice))
            for (const wire::Presence& presence : seen->friends) listeners.tell(&ChatEvents::friendSeen, presence);
        if (const auto* message = std::get_if<wire::PrivateMessage>(&*notice))
            listeners.tell(&ChatEvents::privateMessage, message->from, message->text);
    }
    // Outside the loop, so an ending is told even while a scene loads.
    if (const auto ending = session_.takeEnding()) {
        network_.log().warning("The chat is gone: " + ending->sentence);
        listeners.tell(&ChatEvents::chatDisconnected, *ending);
    }
}

}  // namespace platform
