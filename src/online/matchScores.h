#pragma once

#include <array>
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
        std::string userID;
        int score = 0;
    };
    std::vector<Row> table;  ///< the best first; those who have left stay in it
    int myScore = 0;
    int deathCount = 0;     ///< of the local player
    int wantedPickups = 0;  ///< roles that he has taken
    bool isFinal = false;   ///< the table is the result

    float visualScoreCurrent = 0;  ///< the own score as it shows, on its way to the next second's

    /// What the player's reward is made of.
    struct Result {
        int position = 0;  ///< 0: the first place
        int score = 0, positionScore = 0, survivalScore = 0, wantedPickupScore = 0;
        int total() const { return score + positionScore + survivalScore + wantedPickupScore; }
    };
    Result result() const;

    void reset();
    void begin(double startsAt, int length);  ///< s of the room's time; s
    void end();                               ///< the clock has stopped: only last words are exchanged
    void addScore(int amount);
    void roleMoved(std::string_view taker, bool isArrest);  ///< which may pay him, and whoever is near

    void onCreate() override;
    void onPhysicsStep() override;
    void masterChanged() override;

private:
    platform::Rooms& rooms() const { return engine().network.rooms; }
    void addScorePerSecond();
    int rank() const;
    int pointsPerSecond() const;
    void showRank(bool isWanted, int rank) const;
    void tellMaster();
    void sync();
    void sendResult();
    void sendTable(bool isLast);
    int believed(std::string_view userID, int score) const;
    void updateScoresLocal();

    void setScore(const platform::RoomPlayer& from, int score);
    void updateScores(const platform::RoomPlayer& from, std::vector<std::string> userIDs, std::vector<int> scores,
                      bool isLast);

    Ref<platform::NetworkView> view_;
    double begun_ = 0, endsAt_ = 0;  // s of the room's time
    int paidSeconds_ = 0;
    std::array<int, 16> earned_{};                // points by slot, the most that the rules may have paid
    platform::Allowance paidMoves_{0, 0};         // changes of roles that still pay somebody
    bool isCounting_ = false, hasEnded_ = false;  // his points; the match
    int visualScoreTarget_ = 0;
    bool skipCount_ = false;  // it moves on every other step
};

}  // namespace game
