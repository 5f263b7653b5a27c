/*
 * Runs a timed competition against invented opponents, all of it held in the store. At the start a
 * list is loaded, or made if there is none, and kept in descending order of score; the player's
 * rank is found by searching that order. Making a new list also resets the player's score and the
 * starting time. From the rank follow the place shown, the reward level and which of two bars
 * appears after a run.
 */
#include "ui/dailyCompetition.h"

#include <algorithm>
#include <cmath>

#include "core/timeSince.h"
#include "services/placeName.h"
#include "ui/gameGUI.h"
#include "ui/playerNames.h"
#include "vehicles/vehicleTable.h"

namespace game {

namespace {

using std::chrono::minutes;

constexpr std::string_view begins = "compString", exists = "firstRew2", ownScore = "dailyScore";
// In minutes: 20 hours.
constexpr minutes lasts{1200};

/// Few are good, most are easily beaten.
int generateScore(int place, platform::Random& random) {
    // Place 0 gets about 11200 to 11800 and place 1 about 9000 to 9600. Far down the luck
    // outweighs the steps, so neighbours may swap. No score falls below 200, so a player with 0
    // beats nobody.
    constexpr float best = 11000, next = 0.8f;
    constexpr int least = 500, luck = 300;
    return static_cast<int>(best * std::pow(next, static_cast<float>(place)) +
                            static_cast<float>(random.range(-luck, luck))) +
           least;
}

}  // namespace

void dailyCompetition::onStart() {
    if (scene().isMatch) return;
    const auto& store = engine().store;
    const std::string last = std::to_string(leaderboardLength - 1);  // earlier lists were one shorter
    if (store.getInt(exists) == 0 || !store.has("nameList" + last)) return generateRandomNameListAndSaveWithScores();
    load();
}

void dailyCompetition::load() {
    const auto& store = engine().store;
    // A list may already be in memory when a new one is made.
    opponents_.clear();
    for (int i = 0; i < leaderboardLength; ++i) {
        const std::string place = std::to_string(i);
        opponents_.push_back({store.getText("nameList" + place),
                              store.getInt("scoreList" + place),
                              {store.getInt("vehicleRarity" + place), store.getInt("vehicleNumber" + place)}});
    }
}

void dailyCompetition::generateRandomNameListAndSaveWithScores() {
    // Dice of its own: whether there is a new list must not change how the next run goes.
    platform::Random random(engine().device.now().time_since_epoch().count());
    PlayerNames names(engine().tables.get<NameWords>(), random);
    const auto& vehicles = engine().tables.get<VehicleTable>();
    std::vector<int> scores;
    for (int i = 0; i < leaderboardLength; ++i) scores.push_back(generateScore(i, random));
    // Descending order, which currentRank relies on: it stops at the first opponent who is beaten.
    std::sort(scores.rbegin(), scores.rend());

    platform::Store& store = engine().store;
    const platform::Store::Group together(store);
    for (int i = 0; i < leaderboardLength; ++i) {
        const std::string place = std::to_string(i);
        const int rarity = random.range(keys::common, keys::mystery);
        store.set("nameList" + place, names.next());
        store.set("scoreList" + place, scores[i]);
        store.set("vehicleRarity" + place, rarity);
        store.set("vehicleNumber" + place, random.range(0, static_cast<int>(vehicles[rarity].size())));
    }
    // The old score must not count against the new opponents.
    store.set(ownScore, 0);
    store.set(exists, 1);
    beginTime(engine(), begins);
    // Reads back what was just stored, so that memory and store agree.
    load();
}

// --- how it goes

bool dailyCompetition::checkCompFinished() {
    return timeSince(engine(), begins) >= lasts;
}

std::string dailyCompetition::timeLeft() {
    // Rounded up, so a last half minute still counts as 1.
    int left = static_cast<int>(std::chrono::ceil<minutes>(lasts - timeSince(engine(), begins)).count());
    // 120 becomes 119. At the end 0 becomes -1, which the limit below turns back into 0.
    if (left % 60 == 0) --left;  // a full hour reads as if it had begun to run out
    return clockText(std::max(left, 0));
}

int dailyCompetition::currentRank() const {
    const int own = engine().store.getInt(ownScore);
    const auto beaten =
        std::find_if(opponents_.begin(), opponents_.end(), [=](const Opponent& other) { return other.score < own; });
    return static_cast<int>(beaten - opponents_.begin());
}

int dailyCompetition::shownRank() const {
    // The rank behind all opponents is shown as the last place of the list.
    return std::min(currentRank(), leaderboardLength - 1);
}

int dailyCompetition::rewardLevel(int rank) {
    // Ranks count from 0: 0, 1 and 2 give levels 4, 3 and 2, ranks 3 to 19 give 1, and the rest 0.
    return rank < 3 ? 4 - rank : rank < 20 ? 1 : 0;
}

int dailyCompetition::reward(int level) {
    // Levels 0 to 3 pay 25, 50, 75 and 100; the top level leaves that row and pays 200.
    return level == 4 ? 200 : 25 * (level + 1);
}

// --- at the end of a run

void dailyCompetition::hideBars() {
    barDailyCompDone.show(false);
    barDailyCompProgress.show(false);
}

void dailyCompetition::checkRank() {
    auto* gui = get<gameGUI>();
    // Beating at least one opponent is required; without that, even a finished competition shows
    // the progress bar.
    const bool hasReward = checkCompFinished() && currentRank() < leaderboardLength;
    const LayoutField& bar = hasReward ? barDailyCompDone : barDailyCompProgress;
    // Both go first, so a bar left from an earlier call cannot stand beside the new one.
    hideBars();
    // Ranks start at 0, places at 1.
    bar.write(hasReward ? gui->claimRewardString : placeName(engine(), shownRank() + 1));
    bar.show(true);
    bar.trigger("go");
    gui->delay(&gameGUI::playBtnPopSound, 0.65f);
}

}  // namespace game
