/*
 * Turns finished quests, timed gifts and the daily competition into presents. Every path checks
 * that its reward is due, then hands the present a claim, which stores the reward and may refuse
 * with false, and an after step, which brings the screens up to date. As the claim can run much
 * later than the check, it decides for itself again.
 */
#include "core/prize.h"
#include "core/quests.h"
#include "progression/questBook.h"
#include "progression/questManager.h"
#include "progression/questScreen.h"
#include "progression/timedGifts.h"
#include "services/translate.h"
#include "ui/competitionScreen.h"
#include "ui/dailyCompetition.h"
#include "ui/gameGUI.h"
#include "ui/presentReveal.h"
#include "ui/prizeModel.h"

/// Rewards come in presents, and are stored in the moment when those burst.
namespace game {

void questManager::questDoneMain(int questID) {
    auto* present = find<presentReveal>("presentReveal");
    const QuestBook book(engine());
    // A number whose quest isn't ready ends here, so pressing the key of an outdated card does
    // nothing.
    if (!present || book.main(questID).state != QuestStanding::ready) return;
    const mainQuest& quest = book.table().mainQuests[questID];
    Gift gift{.level = quest.rewardLevel, .title = nameOf(engine(), quest), .stays = 3};
    for (const Prize& prize : prizesOf(quest)) {
        // The present itself shows just the first prize. Further ones appear in the name, as "A +
        // B".
        if (!gift.prize) gift.prize = prize;
        gift.name += (gift.name.empty() ? "" : " + ") + nameOf(engine(), prize);
    }
    // The local book ends with this function, so the claim opens its own.
    gift.claim = [this, questID] { return QuestBook(engine()).claimMain(questID); };
    gift.after = [this] { refreshScreens(); };
    present->bring(std::move(gift));
}

void questManager::questDone(int questID) {
    // Negative numbers are timed gifts: -1 is the daily one, and whatever else is below zero
    // counts as the hourly one.
    if (questID < 0) {
        const TimedGift& gift = questID == dailyGiftCard ? dailyGift : hourlyGift;
        return gift.bring(scene(), [this] { refreshScreens(); });
    }
    auto* present = find<presentReveal>("presentReveal");
    const QuestBook book(engine());
    if (!present || book.side(questID).state != QuestStanding::ready) return;
    const sideQuest& quest = book.table().sideQuests[questID];
    // Drawn once and captured, so that the coins in the present and those counted as earned are
    // the same number.
    const int coins = book.drawCoins(questID);
    present->bring({.level = quest.rewardLevel,
                    .title = nameOf(engine(), quest),
                    .coins = coins,
                    .claim =
                        [this, questID, coins] {
                            // The claim goes first: if it fails, no earned coins are counted.
                            if (!QuestBook(engine()).claimSide(questID)) return false;
                            addSideQuestProgress(sideQuests::cashEarned, coins);
                            return true;
                        },
                    .after = [this] { refreshScreens(); }});
}

void questManager::claimLeaderboard(int rank) {
    auto* present = find<presentReveal>("presentReveal");
    auto* gui = find<gameGUI>("mainGui");
    auto* competition = gui ? gui->get<dailyCompetition>() : nullptr;
    if (!present || !competition || !competition->checkCompFinished()) return;
    const int coins = dailyCompetition::reward(rank);
    present->bring({.level = rank,
                    .title = translatedNow(engine(), 358, "daily competition"),
                    .coins = coins,
                    .stays = 3,
                    .claim =
                        [this, competition, coins] {
                            // Asked again at the moment of claiming. On false, neither the new
                            // list of names nor the earned coins come about.
                            if (!competition->checkCompFinished()) return false;
                            competition->generateRandomNameListAndSaveWithScores();
                            addSideQuestProgress(sideQuests::cashEarned, coins);
                            return true;
                        },
                    .after =
                        [this, gui] {
                            gui->justClaimedDR = true;
                            refreshScreens();
                        }});
}

// The order matters: progress is refreshed first, since coins just earned count for a quest
// themselves, then the waiting rewards are counted, and the screens are drawn last from both.
void questManager::refreshScreens() {
    checkQuests();
    checkNotification();
    if (auto* gui = find<gameGUI>("mainGui")) gui->checkNewItemsAmount();
    for (auto* screen : scene().all<questScreen>()) screen->build();
    for (auto* screen : scene().all<competitionScreen>()) screen->setupLeaderboardGui();
}

}  // namespace game
