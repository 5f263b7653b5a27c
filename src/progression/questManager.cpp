/*
 * Passes what happens in the game on to the quests and tells the player about it. A deed goes
 * through countMainQuest or completeMainQuest, which write the progress through a QuestBook made
 * for that call and then show a notification. Taxi rides and title letters have their own steps
 * here, ending in the same counting or starting from the same stored progress. Nothing about
 * progress is kept in this object, except lastAdded, which remembers the letter placed last.
 */
#include "progression/questManager.h"

#include "core/quests.h"
#include "core/run.h"
#include "platform/physics/physics.h"
#include "progression/questBook.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "traffic/peasantManager.h"
#include "ui/menuSignals.h"
#include "ui/pijlScript.h"
#include "world/Grid.h"
#include "world/cells.h"

namespace game {

questManager::questManager() {
    offer("resetQuests", &questManager::resetQuests);
}

void questManager::showNotification(std::string notification, bool good) {
    if (good) playSound(scene(), "notification");
    questNotyText.write(notification);
    questNotyAnimator.trigger("showNoty");
}

void questManager::onCreate() {
    checkQuests();
    checkNotification();
}

// --- deeds

void questManager::tellCompleted(int questID) {
    const std::string name = nameOf(engine(), QuestBook(engine()).table().mainQuests[questID]);
    showNotification(name + " " + translatedNow(engine(), 12, "completed"), true);
}

Routine questManager::tellCompletedAfter(float time, int questID) {
    co_await seconds(time);
    tellCompleted(questID);
}

void questManager::onDeed(int mainQuest) {
    const bool takesSeveral = QuestBook(engine()).table().mainQuests[mainQuest].maxTarget > 1;
    takesSeveral ? countMainQuest(mainQuest) : completeMainQuest(mainQuest);
}

void questManager::completeMainQuest(int questID, bool tellsEach, float tellsAfter) {
    QuestBook book(engine());
    const QuestStanding quest = book.main(questID);
    // Just the first deed is written. Later ones change nothing, but with tellsEach they are
    // announced again.
    const bool isNew = quest.state == QuestStanding::counting && quest.progress == 0;
    if (isNew) book.addMain(questID);
    if (!isNew && !tellsEach) return;
    tellsAfter > 0 ? void(run(tellCompletedAfter(tellsAfter, questID))) : tellCompleted(questID);
}

void questManager::countMainQuest(int questID, bool tellsEach) {
    QuestBook book(engine());
    const int deeds = book.addMain(questID), wanted = book.main(questID).target;
    // The count goes on past the target, so testing for equality announces completion once. With
    // 10 wanted, the third deed shows "3 * 10" and the name if tellsEach is set, the tenth
    // completes the quest, and the eleventh is silent.
    if (deeds == wanted) return tellCompleted(questID);
    if (deeds > wanted || !tellsEach) return;
    showNotification(std::to_string(deeds) + " * " + std::to_string(wanted) + " " +
                         nameOf(engine(), book.table().mainQuests[questID]),
                     false);
    playSound(scene(), "titleLetter");
}

void questManager::addSideQuestProgress(int questID, int amount) {
    QuestBook(engine()).addSide(questID, amount);
}

void questManager::resetQuests() {
    QuestBook(engine()).resetSideQuests();
    refreshScreens();
}

void questManager::translateStrings() {
    const QuestBook book(engine());
    // The main quests are chosen if one of them is ready or nothing waits at all; the other page
    // is chosen when just side quests or gifts wait.
    isOnMainQuests = book.readyMainQuests() > 0 || book.readySideQuests() + book.readyGifts() == 0;
}

void questManager::checkQuests() {
    QuestBook(engine()).refresh();
}

void questManager::checkNotification() {
    const QuestBook book(engine());
    unclamedAount = book.readyMainQuests() + book.readySideQuests() + book.readyGifts();
    if (auto* signals = find<menuSignals>("mainGui")) signals->countRewards(unclamedAount);
}

// --- passengers

void questManager::setTaxiTarget(SceneObject& taxiObj, int taxiID) {
    auto* grid = find<Grid>("gridManager");
    // Without a grid the destination is the zero vector too, so both cases end the ride in the
    // next line.
    const vec3 destination = grid ? grid->getTaxiTargetPos() : vec3(0);
    if (!taxiArrow || destination == vec3(0)) return endRide();  // without a road nearby he would never arrive
    isTransportingTaxi = true;
    taxiArrow->object().setActive(true);
    taxiArrow->setTaxiPos(destination, taxiObj, taxiID);
}

void questManager::endRide() {
    // Three places know about the ride: this flag, the arrow and the pedestrians' performingTaxi.
    // They are cleared together, so that none still takes it for running.
    isTransportingTaxi = false;
    if (taxiArrow) taxiArrow->stopTaxi();
    if (auto* pedestrians = find<peasantManager>("peasantManager")) pedestrians->performingTaxi = false;
}

void questManager::addTaxiProgress(int localQuestID) {
    constexpr int reward = 50;  // points
    endRide();
    countMainQuest(localQuestID, true);
    if (auto* run = find<Run>("gameManager")) run->addScore(reward, &object());
}

// --- letters

void questManager::addTitleLetter(int i, int j) {
    // The number of letters collected is also the index of the next one: after three,
    // titleLetters[3] is due.
    const int due = engine().store.getInt(keys::mainQuestProgress(mainQuests::titleLetters));
    // One copy of the due letter at a time: lastAdded blocks another until that letter is
    // collected, which raises due, or is left behind, which resets lastAdded.
    if (due < 0 || due >= static_cast<int>(titleLetters.size()) || lastAdded == due) return;
    lastAdded = due;
    scene().spawn(titleLetters[due], middleOf({i, j}, 1.125f));
}

/// Not in a house or a rock, which already stands there: nobody would get at it.
void questManager::onSpawn(const TileSpawn& thing) {
    if (thing.kind != TileSpawn::titleLetter) return;
    const vec3 place = middleOf({thing.i, thing.j}, 1);
    if (engine().physics.overlapSphere(place, 0.3f).empty()) addTitleLetter(thing.i, thing.j);
}

}  // namespace game
