#pragma once

#include <string>
#include <vector>

#include "core/game.h"
#include "platform/network/rooms.h"

namespace platform {
class NetworkView;
}

namespace game {

/// The points of a match. Each game counts its own player's and tells the master, who sends everybody one table. What
/// he sends last, after the clock has stopped, is the result: nobody counts on from there.
class matchScores : public Component, public platform::RoomEvents {
public:
    static constexpr int arrest = 500, assist = 300;

    struct Row {
        std::string userID, name;
        int score = 0;
    };
    std::vector<Row> table;  ///< the best first; those who have left stay in it
    int myScore = 0;
    int deathCount = 0;     ///< of the local player
    int wantedPickups = 0;  ///< roles that he has taken
    bool isFinal = false;   ///< the table is the result

    /// What the player's reward is made of.
    struct Result {
        int position = 0;  ///< 0: the first place
        int score = 0, positionScore = 0, survivalScore = 0, wantedPickupScore = 0;
    };
    Result result() const;

    void reset();
    void begin();
    void end();  ///< the clock has stopped: only last words are exchanged
    void addScore(int amount);
    void roleMoved() { ++rolesMoved_; }  ///< each move pays somebody

    void onCreate() override;
    void masterChanged() override;

private:
    platform::Rooms& rooms() const { return engine().network.rooms; }
    void addScorePerSecond();
    int pointsPerSecond();
    void showRank(bool isWanted, int rank) const;
    void tellMaster();
    void sync();
    void sendResult();
    void sendTable(bool isLast);
    int most() const;

    void setScore(const platform::RoomPlayer& from, int score);
    void updateScores(const platform::RoomPlayer& from, std::vector<std::string> names, std::vector<int> scores,
                      std::vector<std::string> userIDs, bool isLast);

    Ref<platform::NetworkView> view_;
    double begun_ = 0;  // s of the room's time
    int rolesMoved_ = 0, paidSeconds_ = 0;
    bool isCounting_ = false, hasEnded_ = false;
};

}  // namespace game
