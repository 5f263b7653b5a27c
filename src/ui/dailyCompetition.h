#pragma once

#include <string>
#include <vector>

#include "core/layoutFields.h"
#include "core/ownedEntries.h"

namespace game {

/// The competition of the day, beside the `gameGUI`: the player's best run of the last twenty hours among those of
/// made-up opponents. It stays finished until he has taken his reward.
class dailyCompetition : public Component, public LayoutFields {
public:
    struct Opponent {
        std::string name;
        int score = 0;
        CollectionPick vehicle;
    };
    static constexpr int leaderboardLength = 100;  ///< opponents

    const std::vector<Opponent>& opponents() const { return opponents_; }  ///< the best first
    int currentRank() const;                                               ///< the player's, from 0; behind equals
    int shownRank() const;             ///< the same, but behind all of them he is the hundredth
    static int rewardLevel(int rank);  ///< 4 for the first place .. 0
    static int reward(int level);      ///< coins

    bool checkCompFinished();
    std::string timeLeft();                          ///< "9#05"
    void generateRandomNameListAndSaveWithScores();  ///< a new one begins

    void checkRank();  ///< the end of a run shows the player's place, or that a reward waits
    void hideBars();
    bool showsPlace() const { return barDailyCompProgress.isShown(); }

    void onStart() override;

private:
    void load();

    std::vector<Opponent> opponents_;

    LayoutField barDailyCompDone{this, "barDailyCompDone"};
    LayoutField barDailyCompProgress{this, "barDailyCompProgress"};
};

}  // namespace game
