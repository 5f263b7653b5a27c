#include "managers/questManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void questManager::showNotification(std::string, bool) {}
void questManager::addSideQuestProgress(int, int) {}
void questManager::checkQuests() {}
void questManager::checkNotification() {}
void questManager::setNotificationTime(int) {}
void questManager::setTaxiTarget(SceneObject&, int) {}
void questManager::addTaxiProgress(int) {}
void questManager::addTitleLetter(int, int) {}
void questManager::reTranslate() {}
void questManager::updateReturnButton() {}
void questManager::disableQuestGift() {}
void questManager::resetButtonPosition() {}
void questManager::enableMP() {}
void questManager::disableMP() {}
void questManager::questDoneMain(int) {}
void questManager::questDone(int) {}
void questManager::claimLeaderboard(int) {}

}  // namespace game
