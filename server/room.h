#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/log.h"
#include "server/directory.h"
#include "server/guest.h"

namespace server {

/// Up to sixteen players who see the same things happen in the same order. What they mean by it is their games'
/// business: the room knows who is there, who is master, and whose each object is.
class Room {
public:
    Room(Lines& lines, platform::Log& log, std::string id, std::string name, wire::RoomRules rules)
        : id(std::move(id)), name(std::move(name)), rules(std::move(rules)), lines_(lines), log_(log) {}

    const std::string id;    ///< in the region
    const std::string name;  ///< for the players
    wire::RoomRules rules;

    // --- places
    static constexpr double timeToCome = 15;  ///< s that a place is kept; companions hear at once where their leader is
    static constexpr double longestStart = 60;           ///< s; if no match has begun in it by then, it opens again
    bool hasPlaceFor(const std::string& userID) const;   ///< also one that is kept for him
    void expect(const std::vector<std::string>& party);  ///< keeps their places until they have had time to come
    void expectOnly(const std::vector<std::string>& left);
    bool stopExpecting(const std::string& userID);  ///< false when nobody did
    bool keepTime();                                ///< true when time has changed its rules
    news::Room news(const std::string& address) const;

    // --- players
    void enter(Guest& guest);
    void leave(Guest& guest);
    bool isEmpty() const { return players_.empty(); }
    bool isMaster(const Guest& guest) const { return guest.player.number == master_; }

    void tellAll(const wire::Notice& notice, const Guest* except = nullptr);
    /// Sends the newest poses to everybody, at most once in wire::poseInterval.
    void sendPoses();

    // --- what a player asks of his room; whatever is not his to ask is ignored
    void handle(Guest& from, const wire::MakeMaster& request);
    void handle(Guest& from, const wire::LoadScene& request);
    void handle(Guest& from, const wire::Call& request);
    void handle(Guest& from, const wire::MakeObject& request);
    void handle(Guest& from, const wire::RemoveObject& request);
    void handle(Guest& from, const wire::TakeObject& request);
    void handle(Guest& from, const wire::SendPoses& request);

private:
    struct Object {
        int owner = 0;  // number of a player; 0: the room
        int turn = 0;   // counts the changes of owner
        bool isOfRoom = false;
        bool mayBeTaken = true;
        bool hasMoved = false;
        platform::Bytes pose;
    };

    Guest* player(int number) const;
    Guest* nextAfter(int number) const;
    bool has(const std::string& userID) const;
    int keptPlaces() const;
    template <class Condition>
    bool release(Condition isOver);
    double closingTime() const;
    bool isMatch() const;
    bool openOrClose();
    void setMaster(int number);
    void ignore(const Guest& from, const char* wish);

    Lines& lines_;
    platform::Log& log_;
    std::map<std::string, double> keptUntil_;  // s, the places of those expected, by user id
    std::vector<Guest*> players_;              // in order of joining
    int master_ = 0, lastNumber_ = 0;
    std::map<int, double> impatient_;  // s, when each player last asked for another master, by number
    std::map<int, Object> objects_;    // by view
    double posesSent_ = 0;             // s
};

}  // namespace server
