#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/network/listeners.h"
#include "platform/network/session.h"
#include "platform/network/wire/allowance.h"

namespace platform {

class NetworkView;

using RoomPlayer = wire::Player;

/// Hears what happens to the player's connection and his room. All calls come between two frames.
class RoomEvents {
public:
    virtual void connected() {}
    virtual void disconnected(const Ending&) {}

    virtual void roomJoined() {}
    virtual void roomNotJoined(wire::JoinFailure) {}
    virtual void roomLeft() {}
    virtual void playerEntered(const RoomPlayer&) {}
    virtual void playerChanged(const RoomPlayer&) {}
    virtual void playerLeft(const RoomPlayer&) {}  ///< his objects still stand
    virtual void masterChanged() {}

protected:
    ~RoomEvents() = default;
};

/// The rooms of the online service: meeting others, and playing with them. A room shows the same players and the same
/// course of things to all; what they share in the scene are objects with a NetworkView.
///
/// While a scene loads, everything that comes after the order to load waits.
class Rooms {
public:
    explicit Rooms(Network& network) : network_(network), session_(network, wire::Door::rooms) {}

    Listeners<RoomEvents> listeners;

    // --- the connection
    void connect(const std::string& region = {});  ///< none: the nearest
    void disconnect();
    bool isConnected() const;
    const std::string& region() const { return session_.region(); }
    int playersOnline() const { return session_.playersOnline(); }  ///< in the region
    double now() const { return session_.now(); }                   ///< s, the same for all in a room

    /// How others see the player. Kept over connections and rooms.
    void introduce(std::string name, wire::Properties properties);

    // --- finding a room; the answer is roomJoined or roomNotJoined
    /// A party names its ids, the player's included. Where none is open, the new room is made, if it has a name.
    void joinAny(std::vector<std::string> party = {}, std::string newRoom = {});
    void join(const std::string& room);
    void create(const std::string& room, std::vector<std::string> party = {});
    void leave();

    // --- the room
    bool isInRoom() const { return isInRoom_; }
    const std::string& name() const { return name_; }
    const wire::RoomRules& rules() const { return rules_; }
    const std::vector<const RoomPlayer*>& players() const { return players_; }  ///< in order of joining, for all alike
    const RoomPlayer* player(int number) const;                                 ///< also one who has left; none for 0
    const RoomPlayer* player(const std::string& userID) const;                  ///< of those who are there
    const RoomPlayer* me() const { return player(me_); }
    const RoomPlayer* master() const { return player(master_); }
    const RoomPlayer* nextAfter(const RoomPlayer& player) const;  ///< after the last comes the first
    bool isMaster() const { return isInRoom_ && me_ == master_; }

    // --- the master's
    void expect(std::vector<std::string> before, std::vector<std::string> after);  ///< whose places are kept
    void makeMaster(const RoomPlayer& player);  ///< the others may ask for the next player, see wire::MakeMaster
    void loadScene(const std::string& name);    ///< for everybody
    std::vector<std::string> matchScenes;       ///< what a master may load, and where others may make objects
    bool expectsScene = false;                  ///< he may now, once

    // --- objects that all see
    /// A template that others may make in this game: so many at once, and more as time goes by.
    struct Makeable {
        std::string path;
        Allowance howMany{10, 1};
    };
    std::vector<Makeable> playersObjects;  ///< each player for himself
    std::vector<Makeable> roomsObjects;    ///< only the master, for the room
    /// Makes a template here at once and then in the other games, where the view, its owner and its data are set before
    /// anything of the object runs. Outside a room it is made here alone.
    SceneObject* make(const std::string& path, const vec3& position, const quat& rotation = noRotation,
                      Values data = {});
    /// The same for what belongs to nobody and outlasts its maker. The master's.
    SceneObject* makeForRoom(const std::string& path, const vec3& position, const quat& rotation = noRotation,
                             Values data = {});
    /// Destroys it everywhere. The owner's; the master's for what belongs to the room.
    void remove(SceneObject& object);
    NetworkView* view(int id) const;  ///< none where no such object lives

private:
    friend class Network;
    friend class NetworkView;

    void receive();
    void send();
    bool goBack();
    void say(const wire::Request& request) { session_.say(request); }

    void hear(const wire::Welcome&);
    void hear(const wire::Joined&);
    void hear(const wire::NotJoined&);
    void hear(const wire::PassedOn&);
    void hear(const wire::LeftRoom&);
    void hear(const wire::PlayerEntered&);
    void hear(const wire::PlayerChanged&);
    void hear(const wire::PlayerLeft&);
    void hear(const wire::NewMaster&);
    void hear(const wire::NewRules&);
    void hear(const wire::SceneOrdered&);
    void hear(const wire::Called&);
    void hear(const wire::ObjectMade&);
    void hear(const wire::ObjectRemoved&);
    void hear(const wire::ObjectTaken&);
    void hear(const wire::RoomPoses&);

    void ask(wire::Request wish);
    void outOfRoom();
    SceneObject* make(wire::MakeObject object, int owner);
    bool isOfMatch(const std::string& scene) const;
    bool mayMake(const wire::MakeObject& object, int owner);
    void add(NetworkView& view);
    void forget(NetworkView& view);

    Network& network_;
    Session session_;
    wire::Introduce introduction_;
    wire::Request wish_;                   // for a room; asked again where the service passes us on to
    bool isMoving_ = false;                // to another host of the region, which nobody need notice
    std::optional<ServiceRegion> origin_;  // where he came from, in case nobody answers there

    bool isInRoom_ = false;
    std::string name_;
    wire::RoomRules rules_;
    std::map<int, RoomPlayer> everyone_;  // by number; those who left too, whose objects may still be asked after
    std::vector<const RoomPlayer*> players_;
    int me_ = 0, master_ = 0;
    int objectsMade_ = 0;
    std::map<int, NetworkView*> views_;                        // by id
    std::map<std::pair<int, std::string>, Allowance> toMake_;  // by owner and path, what others still may
    double posesSent_ = 0;                                     // s
};

}  // namespace platform
