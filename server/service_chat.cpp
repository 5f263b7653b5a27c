#include "server/service.h"

namespace server {

namespace {

constexpr size_t mostFriends = 1000;  // that one player may watch

}  // namespace

/// Those who are not there are told of too: a friend may have gone while the watcher was away.
void Service::handle(Guest& from, const wire::WatchFriends& request) {
    for (const std::string& userID : request.userIDs) {
        if (from.friends >= mostFriends) return fault(from, "too many friends");
        if (watchers_[userID].insert(from.line).second) ++from.friends;
        const news::User* user = directory_.user(Door::chat, userID);
        lines_.tell(from.line, wire::FriendSeen{user ? user->presence : wire::Presence{.userID = userID}});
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
        if (const Guest* receiver = guest(Door::chat, letter->to)) lines_.tell(receiver->line, letter->message);
    if (const auto* user = std::get_if<news::User>(&news); user && user->door == Door::chat)
        if (const auto watchers = watchers_.find(user->presence.userID); watchers != watchers_.end()) {
            const std::vector<LineId> lines(watchers->second.begin(), watchers->second.end());
            lines_.tell(lines, wire::FriendSeen{user->presence});
        }
}

}  // namespace server
