/*
 * Gives the members of `gameManager` bodies that change no state, whatever their arguments, so the
 * order of calls makes no difference. Two of them still hand something back: a routine without any
 * wait, and a text.
 */
#include "core/gameManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

gameManager::gameManager() {}
void gameManager::startGame() {}
void gameManager::onTouchBegin() {}
void gameManager::leftTouch() {}
void gameManager::rightToucht() {}
void gameManager::touchBoth() {}
void gameManager::completeTut() {}
void gameManager::gameReady() {}
void gameManager::addScore(int, SceneObject*) {}
void gameManager::checkCopLevel() {}
void gameManager::addMoney(int, bool) {}
void gameManager::removeHearth(bool, bool) {}
void gameManager::addHearth() {}
void gameManager::setHealthLevel(int) {}
void gameManager::resetCharHealth() {}
Routine gameManager::bigVibRoutine() {
    // Makes the function a coroutine, which is how the `Routine` comes about; without it the body
    // would end without returning a value.
    co_return;
}
void gameManager::bigExplosionVibrate() {}
void gameManager::gameOver(std::string) {}
void gameManager::disableCops() {}
// The first text is ignored and the result is a copy of `english`, so it stays valid after the
// caller's characters are gone. An empty `english` gives an empty string.
std::string gameManager::reasonText(std::string_view, std::string_view english) const {
    return std::string(english);
}
void gameManager::enterCar(SceneObject&) {}
void gameManager::exitCar() {}
void gameManager::cancelEnter() {}
void gameManager::setupColliders(SceneObject&, std::string_view) {}
void gameManager::addOnWeapon(SceneObject&) {}
void gameManager::addEnginePower(SceneObject&, float) {}
void gameManager::resetEnginePower(SceneObject&) {}
void gameManager::addBullBar(SceneObject&, float) {}
void gameManager::imReady() {}
void gameManager::addPlayerReady(int) {}
void gameManager::allReady() {}
void gameManager::respawnRoyale(bool, SceneObject*) {}
void gameManager::copRespawnByButton() {}
void gameManager::boostCop() {}
void gameManager::showDisconnectPanel(std::string) {}
void gameManager::showAssist() {}
void gameManager::enableParticlesMP(bool, int) {}
void gameManager::setupRoyaleItem(SceneObject&) {}
void gameManager::setupRoyaleCharacter(SceneObject&) {}
void gameManager::arrestedMP() {}
void gameManager::finishMultiplayer() {}

}  // namespace game
