/*
 * Keeps one host's view of its region: users by door and rooms by id, each entry with the host
 * that told of it. News changes these tables through apply, which then passes it on to heard; the
 * lookups only read them. The pointers that they give lead into the maps and end with the entry,
 * so they shouldn't be kept across news.
 */
#include "server/directory.h"

#include <tuple>

namespace server {

std::string roomID(const std::string& gameVersion, const std::string& name) {
    return gameVersion + '/' + name;
}

void Directory::claim(const std::string& userID, const platform::PublicKey& key, bool isKept,
                      std::function<void(Claim)> then) {
    const platform::PublicKey* owner = numbers_.owner(userID);
    // Decided before the number is given away. A free number that isn't to be kept counts as his
    // without being written down, so the book doesn't hold it against the next who comes with it.
    const bool isGiven = !owner && isKept;
    if (isGiven) numbers_.give(userID, key);
    then(isGiven ? Claim::given : !owner || *owner == key ? Claim::his : Claim::taken);
}

const news::User* Directory::user(Door door, const std::string& userID) const {
    const auto& users = users_[static_cast<int>(door)];
    const auto found = users.find(userID);
    return found == users.end() ? nullptr : &found->second.entry;
}

const news::User* Directory::user(const std::string& userID) const {
    const news::User* playing = user(Door::rooms, userID);
    return playing ? playing : user(Door::chat, userID);
}

const news::Room* Directory::room(const std::string& id) const {
    const auto found = rooms_.find(id);
    return found == rooms_.end() ? nullptr : &found->second.entry;
}

const news::Room* Directory::fullestRoom(const Wish& wish) const {
    // An empty name leaves just the version and its slash. The map is sorted, so all ids with this
    // beginning stand together and the loop can stop at the first other one; the slash keeps 1.2
    // from matching 1.20.
    const std::string first = roomID(wish.gameVersion, {});
    const auto company = [&](const From<news::Room>& room) {
        // Pairs compare players first, then the negated number: of two rooms with 5 players,
        // number 3 beats number 7, as -3 > -7. The room that he left counts as empty but can still
        // be chosen if no other fits.
        return std::pair(room.entry.id == wish.left ? 0 : room.entry.players, -room.number);
    };
    const From<news::Room>* best = nullptr;
    for (auto i = rooms_.lower_bound(first); i != rooms_.end() && i->first.starts_with(first); ++i) {
        const news::Room& room = i->second.entry;
        if (!room.isOpen || room.places < wish.places) continue;
        if (!wish.onlyAt.empty() && room.address != wish.onlyAt) continue;
        if (!best || company(i->second) > company(*best)) best = &i->second;
    }
    return best ? &best->entry : nullptr;
}

// An arrival overwrites the entry, whichever host had it. If a player moves from A to B and A's
// farewell comes late, the entry already names B, so it is dropped and heard isn't called. News of
// rooms and letters reaches heard in any case.
void Directory::apply(const std::string& host, const News& news) {
    if (const auto* user = std::get_if<news::User>(&news)) {
        auto& users = users_[static_cast<int>(user->door)];
        const auto known = users.find(user->presence.userID);
        if (user->isHere)
            users[user->presence.userID] = {host, *user};
        else if (known != users.end() && known->second.host == host)  // he may already be on another host
            users.erase(known);
        else
            return;
    }
    if (const auto* room = std::get_if<news::Room>(&news)) {
        const auto known = rooms_.find(room->id);
        // A room that is known keeps its number when its news changes, and with it its rank among
        // equals.
        if (room->stands)
            rooms_[room->id] = {host, *room, known == rooms_.end() ? ++lastRoom_ : known->second.number};
        else if (known != rooms_.end() && known->second.host == host)
            rooms_.erase(known);
    }
    if (heard) heard(news);
}

void Directory::forget(const std::string& host) {
    for (const auto& users : users_) {
        const auto copy = users;  // each one's leaving changes the table
        for (auto [id, known] : copy) {
            if (known.host != host) continue;
            // Goes through apply like a farewell from the host itself, so heard learns of each
            // user; the rooms below vanish without news.
            known.entry.isHere = known.entry.presence.isConnected = false;
            apply(host, known.entry);
        }
    }
    std::erase_if(rooms_, [&](const auto& known) { return known.second.host == host; });
}

std::vector<News> Directory::own() const {
    std::vector<News> all;
    for (const auto& users : users_)
        for (const auto& [id, user] : users)
            if (user.host.empty()) all.push_back(user.entry);
    for (const auto& [id, room] : rooms_)
        if (room.host.empty()) all.push_back(room.entry);
    return all;
}

}  // namespace server
