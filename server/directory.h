#pragma once

#include <functional>
#include <map>
#include <string>

#include "platform/network/wire/protocol.h"
#include "server/numberBook.h"

namespace server {

using platform::wire::Door;

/// What the hosts of a region tell one another.
namespace news {

struct User {
    Door door = Door::rooms;
    bool isHere = true;  ///< false: he has gone
    platform::wire::Presence presence;
    platform::PublicKey key{};  ///< nobody with another one gets his number meanwhile
    void fields(auto&& each) { each(door, isHere, presence, key); }
};
struct Room {
    std::string id;      ///< game version and name
    bool stands = true;  ///< false: it has closed down
    bool isOpen = true;
    int players = 0;
    int places = 0;       ///< neither taken nor kept for somebody
    std::string address;  ///< of the host
    void fields(auto&& each) { each(id, stands, isOpen, players, places, address); }
};
struct Letter {
    std::string to;
    platform::wire::PrivateMessage message;
    void fields(auto&& each) { each(to, message); }
};

}  // namespace news
using News = std::variant<news::User, news::Room, news::Letter>;

/// What becomes of a player's wish for a number: it belongs to his key, has just been given to it, or is another's.
enum class Claim { his, given, taken };

/// Who is online in the region, which rooms it has, and the way to players on other hosts. A host posts what happens on
/// its own lines and reads what it knows of all; alone, it keeps everything in memory, and the numbers in a file.
class Directory {
public:
    /// Whose each number is stands in the file, if it has a name; else the next start forgets it.
    explicit Directory(std::string file = {}) : numbers_(std::move(file)) {}
    virtual ~Directory() = default;

    /// Tells the whole region, this host included.
    virtual void post(const News& news) { apply({}, news); }
    /// The first to come with a number gets it, for good if it `isKept`.
    virtual void claim(const std::string& userID, const platform::PublicKey& key, bool isKept,
                       std::function<void(Claim)> then);
    virtual void update(double /*now*/) {}

    const news::User* user(Door door, const std::string& userID) const;
    const news::User* user(const std::string& userID) const;  ///< at either door
    int playersOnline() const { return static_cast<int>(users_[static_cast<int>(Door::rooms)].size()); }
    const news::Room* room(const std::string& id) const;
    struct Wish {
        std::string gameVersion;
        int places = 1;
        std::string onlyAt;  ///< address of a host; empty: any
        std::string left;    ///< id of the room that he comes from: any other is better
    };
    /// Of those that are open. Of equals, the first: somebody waits there, who may have been left alone by a stranger
    /// that makes one room after the other.
    const news::Room* fullestRoom(const Wish& wish) const;

    std::function<void(const News&)> heard;  ///< called for all news, after they count

protected:
    void apply(const std::string& host, const News& news);
    void forget(const std::string& host);  ///< it has fallen silent: all that it posted is gone
    std::vector<News> own() const;         ///< who and what is here on this host

private:
    template <class Entry>
    struct From {
        std::string host;  // empty: this one
        Entry entry;
        int number = 0;  // of a room, in the order of their coming
    };
    std::map<std::string, From<news::User>> users_[static_cast<int>(Door::count)];  // by user id
    std::map<std::string, From<news::Room>> rooms_;                                 // by id
    int lastRoom_ = 0;
    NumberBook numbers_;
};

/// The id under which the region knows a room: players of different game versions never meet.
std::string roomID(const std::string& gameVersion, const std::string& name);

}  // namespace server
