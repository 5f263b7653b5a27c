#pragma once

#include <string>
#include <vector>

#include "core/prize.h"
#include "progression/questTable.h"
#include "services/translate.h"

namespace game {

/// A quest's name in the player's language.
template <class Quest>
std::string nameOf(const Engine& engine, const Quest& quest) {
    return quest.languageID < 0 ? quest.questName : translatedNow(engine, quest.languageID, quest.questName);
}

std::vector<Prize> prizesOf(const mainQuest& quest);

/// Where a quest stands.
struct QuestStanding {
    enum State {
        counting,
        ready,    ///< its reward waits
        claimed,  ///< main quests: the prize was handed out
        toCome,   ///< main quests: there is no way to do it yet
        secret,   ///< side quests: its turn comes when others have been claimed
        over,     ///< side quests: it has grown as far as it does
    };
    int progress = 0, target = 1;
    State state = counting;
};

/// The player's quests, as the store has them. It is made afresh for each use, so it is never out of date.
class QuestBook {
public:
    static constexpr int shownAtOnce = 7;  ///< side quests; those that are over don't count

    explicit QuestBook(Engine& engine);

    const QuestTable& table() const { return table_; }
    const std::vector<int>& sideQuestsInOrder() const { return order_; }  ///< by their places in the list
    QuestStanding main(int id) const;
    QuestStanding side(int id) const;
    int readyMainQuests() const;
    int readySideQuests() const;
    int readyGifts() const;

    void refresh();       ///< gives new side quests their places, and counts what follows from other things
    int addMain(int id);  ///< one deed more; returns how many there are
    void addSide(int id, int amount);  ///< counts while it shows and hasn't reached its target

    void resetSideQuests();  ///< for trials: they begin anew, and the day of the daily gift with them

    /// Hand out a prize, or make way for the next target; nothing happens to what isn't ready.
    bool claimMain(int id);
    bool claimSide(int id);
    int drawCoins(int id) const;  ///< what a side quest pays this time, besides

private:
    int sideTarget(int id) const;
    bool isOver(int id) const;
    void update(const std::string& key, int value);  // writes only what differs

    Engine& engine_;
    const QuestTable& table_;
    std::vector<int> order_;    // side quests by their places
    int window_ = shownAtOnce;  // places that show
};

}  // namespace game
