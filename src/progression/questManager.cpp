#include "managers/questManager.h"

#include "services/localStrings.h"
#include "services/soundManager.h"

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
void questManager::setTaxiTarget(SceneObject&, int) {
    notBuilt(*this);
}
void questManager::addTaxiProgress(int) {
    notBuilt(*this);
}
void questManager::addTitleLetter(int, int) {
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
