#include "server/service.h"

namespace server {

namespace {

constexpr size_t mostFriends = 1000;  // that one player may watch

}  // namespace

/// Those who are not there are told of too: a friend may have gone while the watcher was away.
void Service::handle(Guest& from, const wire::WatchFriends& request) {
    wire::FriendsSeen seen;
    for (const std::string& userID : std::set<std::string>(request.userIDs.begin(), request.userIDs.end())) {
        const news::User* user = directory_.user(Door::chat, userID);
        seen.friends.push_back(user ? user->presence : wire::Presence{.userID = userID});
        if (!wire::isNumber(userID)) continue;  // nobody will ever come under it
        if (!from.friends.contains(userID) && from.friends.size() >= mostFriends)
            return fault(from, "too many friends");
        from.friends.insert(userID);
        watchers_[userID].insert(from.line);
    }
    from.tell(seen);
}

/// By his own list: there are thousands of others.
void Service::stopWatching(const Guest& guest) {
    for (const std::string& userID : guest.friends) {
        const auto watchers = watchers_.find(userID);
        watchers->second.erase(guest.line);
        if (watchers->second.empty()) watchers_.erase(watchers);
    }
}

void Service::handle(Guest& from, const wire::SetStatus& request) {
    const news::User* known = directory_.user(Door::chat, from.player.userID);
    if (!known) return;
    news::User user = *known;
    user.presence.status = request.status;
    if (!request.keepsMessage) user.presence.message = request.message;
    directory_.post(user);
}

void Service::handle(Guest& from, const wire::SendPrivate& request) {
    directory_.post(news::Letter{request.to, {from.player.userID, request.text}});
}

/// What happens in the region reaches those on this host whom it concerns.
void Service::hear(const News& news) {
    if (const auto* letter = std::get_if<news::Letter>(&news))
        if (Guest* receiver = guest(Door::chat, letter->to)) receiver->tell(letter->message);
    if (const auto* user = std::get_if<news::User>(&news); user && user->door == Door::chat)
        if (const auto watchers = watchers_.find(user->presence.userID); watchers != watchers_.end())
            for (const LineId line : watchers->second) guest(line)->tell(wire::FriendsSeen{{user->presence}});
}

}  // namespace server
