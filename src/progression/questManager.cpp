#include "managers/questManager.h"

#include "managers/gameManager.h"
#include "managers/peasantManager.h"
#include "services/localStrings.h"
#include "services/soundManager.h"
#include "services/translate.h"
#include "ui/pijlScript.h"
#include "world/Grid.h"

namespace game {

void questManager::showNotification(std::string notification, bool good) {
    auto* sounds = good ? find<soundManager>("soundManager") : nullptr;
    if (sounds) sounds->playSingle("notification", 1);
    questNotyText.write(notification);
    questNotyAnimator.trigger("showNoty");
}

void questManager::completeMainQuest(int questID, std::string_view name) {
    const std::string key = "mainQuestProgress" + std::to_string(questID);
    if (engine().store.getInt(key) != 0) return;
    engine().store.set(key, 1);
    const auto* texts = find<localStrings>("localStrings");
    showNotification(std::string(name) + " " + (texts ? texts->completedString : "completed"), true);
}

// --- passengers

void questManager::setTaxiTarget(SceneObject& taxiObj, int taxiID) {
    isTransportingTaxi = true;
    auto* grid = find<Grid>("gridManager");
    if (!taxiArrow || !grid) return;
    taxiArrow->object().setActive(true);
    taxiArrow->setTaxiPos(grid->getTaxiTargetPos(), taxiObj, taxiID);
}

void questManager::endRide() {
    isTransportingTaxi = false;
    if (taxiArrow) taxiArrow->stopTaxi();
    if (auto* pedestrians = find<peasantManager>("peasantManager")) pedestrians->performingTaxi = false;
}

void questManager::addTaxiProgress(int localQuestID) {
    endRide();
    constexpr int byBus = 13, wanted = 5, reward = 50;  // quest, passengers, points
    const std::string key = "mainQuestProgress" + std::to_string(localQuestID);
    const int delivered = engine().store.getInt(key) + 1;
    engine().store.set(key, delivered);

    const std::string name =
        localQuestID == byBus ? translatedNow(engine(), 35, busSting) : translatedNow(engine(), 38, taxiString);
    const auto* texts = find<localStrings>("localStrings");
    if (delivered == wanted) showNotification(name + " " + (texts ? texts->completedString : "completed"), true);
    if (delivered < wanted) {
        showNotification(std::to_string(delivered) + " * " + std::to_string(wanted) + " " + name, false);
        if (auto* sounds = find<soundManager>("soundManager")) sounds->playSingle("titleLetter", 1);
    }
    if (auto* run = find<gameManager>("gameManager")) run->addScore(reward, &object());
}

// --- letters

void questManager::addTitleLetter(int i, int j) {
    const int due = engine().store.getInt("mainQuestProgress0");
    if (due < 0 || due >= static_cast<int>(titleLetters.size()) || lastAdded == due) return;
    lastAdded = due;
    scene().spawn(titleLetters[due], vec3(i * cellSize, 1.125f, j * cellSize));
}

// --- still to come

void questManager::addSideQuestProgress(int, int) {
    notBuilt(*this);
}
void questManager::checkQuests() {
    notBuilt(*this);
}
void questManager::checkNotification() {
    notBuilt(*this);
}
void questManager::setNotificationTime(int) {
    notBuilt(*this);
}
void questManager::translateStrings() {
    notBuilt(*this);
}
void questManager::updateReturnButton() {
    notBuilt(*this);
}
void questManager::disableQuestGift() {
    notBuilt(*this);
}
void questManager::resetButtonPosition() {
    notBuilt(*this);
}
void questManager::enableMP() {
    notBuilt(*this);
}
void questManager::disableMP() {
    notBuilt(*this);
}
void questManager::questDoneMain(int) {
    notBuilt(*this);
}
void questManager::questDone(int) {
    notBuilt(*this);
}
void questManager::claimLeaderboard(int) {
    notBuilt(*this);
}

}  // namespace game
