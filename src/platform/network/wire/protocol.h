#pragma once

#include <algorithm>

#include "platform/network/wire/identity.h"
#include "platform/network/wire/message.h"

/// Everything that a game and the online service say to each other. A game sends a Request, the service a Notice.
///
/// A line begins with the halves of its Seal, then come Hello and Welcome. A player has two lines: one at the rooms'
/// door, one at the chat's.
/// Whatever concerns a room reaches all its players in one order; only poses travel apart, and may be lost.
namespace platform::wire {

inline constexpr int protocolVersion = 9;  ///< raise it when a message changes its shape or its meaning
inline constexpr int worldVersion = 3;     ///< raise it when a seed gives another map than before

inline constexpr int defaultPort = 26800;     ///< of a host; an address may name another one
inline constexpr int largestRoom = 16;        ///< players
inline constexpr int enoughPlayers = 4;       ///< then others have a while to come, and the room closes
inline constexpr double lastCall = 30;        ///< s of that while; a full room needs none
inline constexpr int largestParty = 3;        ///< players who want to be in one room
inline constexpr double poseInterval = 0.05;  ///< s between two poses of an object
inline constexpr double longestSilence = 6;   ///< s; then both ends give a line up
inline constexpr int viewsOfPlayer = 1000;    ///< player n of a room numbers the objects he makes from n * 1000 on
inline constexpr int viewOnFoot = 1234;       ///< no object has this number: the rules say "on foot" with it

enum class Delivery { ordered, latest };  ///< all of it and in order, or soon and perhaps not at all

enum class Door : uint8_t { rooms, chat, count };
enum class Refusal : uint8_t { version, notYours, inUse, trouble, count };
enum class JoinFailure : uint8_t { noneOpen, noSuchRoom, full, nameTaken, count };
enum class Receivers : uint8_t { others, master, player, count };

using Properties = std::map<std::string, Value>;

struct Player {
    int number = 0;      ///< in order of joining the room, from 1
    std::string userID;  ///< 8 digits, the same in every room
    std::string name;
    Properties properties;
    void fields(auto&& each) { each(number, userID, name, properties); }
};

/// The service makes them, since a player could keep others apart by them.
struct RoomRules {
    int size = largestRoom;             ///< players at most
    bool isOpen = true;                 ///< others may join
    double closesAt = 0;                ///< s on the host's clock; 0: not enough players are there
    std::vector<std::string> expected;  ///< user ids whose places are kept for a while
    void fields(auto&& each) { each(size, isOpen, closesAt, expected); }
};

struct Pose {
    int view = 0;
    Bytes pose;  ///< as the object's component wrote it
    void fields(auto&& each) { each(view, pose); }
};

struct Presence {
    std::string userID;
    bool isConnected = false;  ///< a player may appear offline (status 0) and be there all the same
    int status = 0;
    std::string message{};
    void fields(auto&& each) { each(userID, isConnected, status, message); }
};

// --- what a game says

struct AskSettings {
    void fields(auto&&) {}
};
struct Hello {
    int protocol = protocolVersion, world = worldVersion;
    std::string gameVersion = "1";  ///< players of different ones never meet
    Door door = Door::rooms;
    std::string userID;
    bool isPassing = false;  ///< a number for this time only: it begins with 0, and nobody's own does
    PublicKey key{};
    Signature signature{};  ///< of toSign()
    void fields(auto&& each) { each(protocol, world, gameVersion, door, userID, isPassing, key, signature); }
};
struct AskTime {
    double sent = 0;  ///< s, on the game's clock
    void fields(auto&& each) { each(sent); }
};

struct Introduce {  ///< how the others see me, in this room and the next ones
    std::string name;
    Properties properties;
    void fields(auto&& each) { each(name, properties); }
};
struct JoinAny {
    std::vector<std::string> party;  ///< user ids that need a place; only who is online gets one
    std::string newRoom;             ///< the name of a room to make when none is open; empty: make none
    bool onlyHere = false;           ///< on this host
    void fields(auto&& each) { each(party, newRoom, onlyHere); }
};
struct JoinNamed {
    std::string room;
    bool onlyHere = false;
    void fields(auto&& each) { each(room, onlyHere); }
};
struct CreateRoom {
    std::string room;
    std::vector<std::string> party;
    void fields(auto&& each) { each(room, party); }
};
struct LeaveRoom {
    void fields(auto&&) {}
};

/// The master's, to give kept places free. Nothing happens when the list is no longer as it was `before`.
struct ExpectPlayers {
    std::vector<std::string> before, after;
    void fields(auto&& each) { each(before, after); }
};
/// Lets the next player take the master's place: at once if he says so himself, or the next one once he is silent. From
/// others it says that they have waited long enough: when most of them do, it happens.
struct MakeMaster {
    int player = 0;  ///< the next one; somebody else may have become it meanwhile
    void fields(auto&& each) { each(player); }
};
struct LoadScene {  ///< the master's: everybody loads it
    std::string scene;
    void fields(auto&& each) { each(scene); }
};
struct Call {
    Receivers to = Receivers::others;
    int player = 0;  ///< the one receiver, if it is one
    int view = 0;
    std::string operation;
    Values arguments;
    void fields(auto&& each) { each(to, player, view, operation, arguments); }
};
struct MakeObject {
    int view = 0;
    bool isOfRoom = false;   ///< only the master makes these; they outlast him and have no owner at first
    bool mayBeTaken = true;  ///< of the room's: whether a player can own it
    std::string path;
    vec3 position{0};
    quat rotation = noRotation;
    Values data;
    void fields(auto&& each) { each(view, isOfRoom, mayBeTaken, path, position, rotation, data); }
};
struct RemoveObject {
    int view = 0;
    void fields(auto&& each) { each(view); }
};
struct TakeObject {  ///< granted while nobody else has taken it since that turn
    int view = 0, turn = 0;
    void fields(auto&& each) { each(view, turn); }
};
struct SendPoses {
    std::vector<Pose> poses;
    void fields(auto&& each) { each(poses); }
};

struct WatchFriends {
    std::vector<std::string> userIDs;
    void fields(auto&& each) { each(userIDs); }
};
struct SetStatus {
    int status = 0;
    bool keepsMessage = true;
    std::string message;
    void fields(auto&& each) { each(status, keepsMessage, message); }
};
struct SendPrivate {
    std::string to, text;
    void fields(auto&& each) { each(to, text); }
};

using Request = std::variant<SendPoses, Call, AskTime, AskSettings, Hello, Introduce, JoinAny, JoinNamed, CreateRoom,
                             LeaveRoom, ExpectPlayers, MakeMaster, LoadScene, MakeObject, RemoveObject, TakeObject,
                             WatchFriends, SetStatus, SendPrivate>;

// --- what the service says

struct Settings {
    std::string json;  ///< one object
    void fields(auto&& each) { each(json); }
};
struct Welcome {
    std::string region;
    int playersOnline = 0;
    void fields(auto&& each) { each(region, playersOnline); }
};
struct Refused {  ///< the line ends after it
    Refusal why = Refusal::trouble;
    std::string sentence;
    void fields(auto&& each) { each(why, sentence); }
};
struct Time {
    double sent = 0;  ///< as it was asked
    double now = 0;   ///< s, on the host's clock
    int playersOnline = 0;
    void fields(auto&& each) { each(sent, now, playersOnline); }
};

struct Joined {
    std::string room;
    RoomRules rules;
    int me = 0, master = 0;       ///< numbers of players
    std::vector<Player> players;  ///< in order of joining, the joiner included
    void fields(auto&& each) { each(room, rules, me, master, players); }
};
struct NotJoined {
    JoinFailure why = JoinFailure::noneOpen;
    void fields(auto&& each) { each(why); }
};
struct PassedOn {  ///< the room is on another host of the region: ask there
    std::string address;
    void fields(auto&& each) { each(address); }
};
struct LeftRoom {
    void fields(auto&&) {}
};

struct PlayerEntered {
    Player player;
    void fields(auto&& each) { each(player); }
};
struct PlayerChanged {
    Player player;
    void fields(auto&& each) { each(player); }
};
struct PlayerLeft {  ///< what he owns goes, but for the room's objects
    int player = 0;
    void fields(auto&& each) { each(player); }
};
struct NewMaster {
    int player = 0;
    void fields(auto&& each) { each(player); }
};
struct NewRules {
    RoomRules rules;
    void fields(auto&& each) { each(rules); }
};
struct SceneOrdered {
    std::string scene;
    void fields(auto&& each) { each(scene); }
};
struct Called {
    int from = 0;
    int view = 0;
    std::string operation;
    Values arguments;
    void fields(auto&& each) { each(from, view, operation, arguments); }
};
struct ObjectMade {
    int owner = 0;  ///< 0: the room's
    MakeObject object;
    void fields(auto&& each) { each(owner, object); }
};
struct ObjectRemoved {
    int view = 0;
    void fields(auto&& each) { each(view); }
};
struct ObjectTaken {  ///< also the answer to a refused wish: it tells whose the object is
    int view = 0, owner = 0, turn = 0;
    void fields(auto&& each) { each(view, owner, turn); }
};
struct RoomPoses {  ///< the newest of all that moved since the last time, the receiver's own among them
    std::vector<Pose> poses;
    void fields(auto&& each) { each(poses); }
};

struct FriendsSeen {
    std::vector<Presence> friends;
    void fields(auto&& each) { each(friends); }
};
struct PrivateMessage {
    std::string from, text;
    void fields(auto&& each) { each(from, text); }
};

using Notice = std::variant<RoomPoses, Called, Time, Settings, Welcome, Refused, Joined, NotJoined, PassedOn, LeftRoom,
                            PlayerEntered, PlayerChanged, PlayerLeft, NewMaster, NewRules, SceneOrdered, ObjectMade,
                            ObjectRemoved, ObjectTaken, FriendsSeen, PrivateMessage>;

/// What a player signs to prove that he is who he says. It holds on this line alone (Seal::line), so that whoever he
/// calls can't pose as him elsewhere.
inline std::string toSign(const std::string& line, const Hello& hello) {
    return "hubcap heat: " + hello.userID + line;
}

/// What counts players, rooms and versions. A room is named by the seed of its world: a game could not enter any other.
inline bool isNumber(const std::string& text) {
    constexpr size_t mostDigits = 9;
    return !text.empty() && text.size() <= mostDigits &&
           std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; });
}

}  // namespace platform::wire
