/*
 * Works out from the store and the quest table where the player's quests stand, and writes
 * progress and claims back. The constructor sorts the side quests by their stored places and finds
 * how many of them show; main and side turn stored numbers into a state. Counting and claiming
 * rely on these states, so a quest that isn't ready pays nothing. The order and the window are
 * read once, at construction, while progress and levels come from the store at each call.
 */
#include "progression/questBook.h"

#include <algorithm>
#include <limits>
#include <string>

#include "core/keys.h"
#include "core/ownedEntries.h"
#include "core/quests.h"
#include "progression/timedGifts.h"

namespace game {

namespace {

constexpr std::string_view sideLevel = "sideQuestLevel", sidePlace = "questPosition", hasPlace = "setupQuest";
constexpr const char* allDone = "allDone";                      // 1, for trials: all main quests are fulfilled
constexpr const char* dontClaimForDebug = "dontClaimForDebug";  // 1, the same: they can be claimed again and again

std::string key(std::string_view family, int id) {
    return std::string(family) + std::to_string(id);
}

constexpr EntryCounts counted{30, 14, 10, 6, 12};  // of the collection, towards the quests that ask for many

}  // namespace

std::vector<Prize> prizesOf(const mainQuest& quest) {
    std::vector<Prize> prizes;
    if (quest.isVehicle) prizes.push_back({{keys::mystery, quest.unlockIdVeh}, Prize::Kind::vehicle});
    if (quest.isCharacter) prizes.push_back({{keys::mystery, quest.unlockIdChar}, Prize::Kind::character});
    return prizes;
}

QuestBook::QuestBook(Engine& engine) : engine_(engine), table_(engine.tables.get<QuestTable>()) {
    std::vector<int> places;
    for (int id = 0; id < static_cast<int>(table_.sideQuests.size()); ++id) {
        order_.push_back(id);
        // A quest without a stored place takes its id as its place, and the stable sort leaves
        // equal places in the order of their ids.
        places.push_back(engine.store.getInt(key(sidePlace, id), id));
    }
    std::stable_sort(order_.begin(), order_.end(), [&](int a, int b) { return places[a] < places[b]; });
    // The limit grows while the loop runs, so quests that are over take no place from the others:
    // with those at places 2 and 7 over, the window goes from 7 to 8 and then to 9.
    for (int place = 0; place < std::min(window_, static_cast<int>(order_.size())); ++place)
        if (isOver(order_[place])) ++window_;
}

// --- where they stand

int QuestBook::sideTarget(int id) const {
    constexpr int mostDoublings = 31;
    const int level = std::clamp(engine_.store.getInt(key(sideLevel, id)), 0, mostDoublings);
    // The target doubles with each level: a step of 5 at level 3 gives 40. Shifting in 64 bits, by
    // at most 31, leaves room to cut the result down to the largest int.
    const long long target = static_cast<long long>(table_.sideQuests[id].stepSize) << level;
    return static_cast<int>(std::min<long long>(target, std::numeric_limits<int>::max()));
}

bool QuestBook::isOver(int id) const {
    const int end = table_.sideQuests[id].maxTarget;
    // A maxTarget of 0 means the quest has no end. With a step of 5 and an end of 20 the targets
    // are 5, 10 and 20; the next, 40, makes it over.
    return end != 0 && sideTarget(id) > end;
}

QuestStanding QuestBook::main(int id) const {
    if (id < 0 || id >= static_cast<int>(table_.mainQuests.size())) return {.state = QuestStanding::toCome};
    QuestStanding quest{engine_.store.getInt(keys::mainQuestProgress(id)), table_.mainQuests[id].maxTarget};
    if (engine_.store.getInt(allDone) == 1) quest.progress = std::max(quest.progress, quest.target);
    // Claimed is tested first, so a prize already handed out isn't ready again, however high the
    // progress, unless the debug key is set.
    if (engine_.store.getInt(keys::mainQuestClaimed(id)) == 1 && engine_.store.getInt(dontClaimForDebug) != 1)
        quest.state = QuestStanding::claimed;
    else if (quest.target == mainQuest::toCome)
        quest.state = QuestStanding::toCome;
    else if (quest.progress >= quest.target)
        quest.state = QuestStanding::ready;
    return quest;
}

QuestStanding QuestBook::side(int id) const {
    if (id < 0 || id >= static_cast<int>(order_.size())) return {.state = QuestStanding::over};
    QuestStanding quest{engine_.store.getInt(keys::sideQuestProgress(id)), sideTarget(id)};
    if (isOver(id))
        quest.state = QuestStanding::over;
    else if (std::find(order_.begin(), order_.end(), id) - order_.begin() >= window_)
        quest.state = QuestStanding::secret;
    else if (quest.progress >= quest.target)
        quest.state = QuestStanding::ready;
    return quest;
}

int QuestBook::readyMainQuests() const {
    int ready = 0;
    for (size_t id = 0; id < table_.mainQuests.size(); ++id) ready += main(id).state == QuestStanding::ready;
    return ready;
}

int QuestBook::readySideQuests() const {
    int ready = 0;
    for (const int id : order_) ready += side(id).state == QuestStanding::ready;
    return ready;
}

int QuestBook::readyGifts() const {
    return dailyGift.isReady(engine_) + hourlyGift.isReady(engine_);
}

// --- progress

void QuestBook::update(const std::string& key, int value) {
    if (engine_.store.getInt(key) != value) engine_.store.set(key, value);
}

void QuestBook::refresh() {
    const platform::Store::Group together(engine_.store);
    for (const int id : order_) {
        // The mark keeps the places that claimSide has shifted from being set back to the ids.
        if (engine_.store.getInt(key(hasPlace, id)) == 1) continue;
        engine_.store.set(key(sidePlace, id), id);
        engine_.store.set(key(hasPlace, id), 1);
    }
    update(keys::sideQuestProgress(sideQuests::vehiclesOwned), countOwned(engine_.store, vehicleEntries, counted));
    update(keys::sideQuestProgress(sideQuests::charactersOwned), countOwned(engine_.store, characterEntries, counted));
    const int rubies = engine_.store.getInt("freeRubyAmount");
    // These quests mirror the ruby amount: whatever else is written to their progress is replaced
    // at the next refresh.
    for (int id = mainQuests::firstForRubies; id < static_cast<int>(table_.mainQuests.size()); ++id)
        update(keys::mainQuestProgress(id), rubies);
}

int QuestBook::addMain(int id) {
    engine_.store.add(keys::mainQuestProgress(id), 1);
    return main(id).progress;
}

void QuestBook::addSide(int id, int amount) {
    // Amounts for a quest that is ready, secret or over are dropped. A single amount may still
    // carry the progress past the target.
    if (side(id).state == QuestStanding::counting) engine_.store.add(keys::sideQuestProgress(id), amount);
}

void QuestBook::resetSideQuests() {
    const platform::Store::Group together(engine_.store);
    // The places stay as they are; progress and levels go back to 0.
    for (const int id : order_) {
        engine_.store.set(keys::sideQuestProgress(id), 0);
        engine_.store.set(key(sideLevel, id), 0);
    }
    dailyGift.restart(engine_);
}

// --- rewards

bool QuestBook::claimMain(int id) {
    const platform::Store::Group together(engine_.store);
    // The check comes before the prizes, so a second claim hands out nothing.
    if (main(id).state != QuestStanding::ready) return false;
    for (const Prize& prize : prizesOf(table_.mainQuests[id])) collect(engine_, prize);
    engine_.store.set(keys::mainQuestClaimed(id), 1);
    return true;
}

int QuestBook::drawCoins(int id) const {
    constexpr int step = 5;  // all coins come in fives
    const int luck = engine_.random.range(12, 22);
    // The whole-number division rounds down to fives before one more step is added, so the order
    // of the factors matters: luck 13 at rewardLevel 1 gives 26, then 25, then 30.
    return luck * (table_.sideQuests[id].rewardLevel + 1) / step * step + step;
}

bool QuestBook::claimSide(int id) {
    const platform::Store::Group together(engine_.store);
    if (side(id).state != QuestStanding::ready) return false;
    // The progress isn't reset; the higher level doubles the target instead. With a step of 10, a
    // claim at 10 leaves 10 of 20 done.
    engine_.store.add(key(sideLevel, id), 1);
    order_.erase(std::find(order_.begin(), order_.end(), id));  // the others close up
    order_.push_back(id);
    for (size_t place = 0; place < order_.size(); ++place) update(key(sidePlace, order_[place]), place);
    return true;
}

}  // namespace game
