#include "managers/questManager.h"

namespace game {

void questManager::showNotification(std::string, bool) {
    notBuilt(*this);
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
