/*
 * Leads a run from the lesson through the start to score, police level and traffic lights.
 * onStart() prepares the scene and seats the driver, and startGame() then opens the run once and
 * sets the score going. Timed work keeps itself alive: the lights and the score each second
 * schedule their own next call. Hearts are passed on to playerHearts, and what the player sees
 * goes through the interface, without which a run still works.
 */
#include "run/gameManager.h"

#include "avatar/setupPerson.h"
#include "core/activities.h"
#include "core/deeds.h"
#include "core/purse.h"
#include "core/runScreen.h"
#include "police/copsManager.h"
#include "progression/pickupManager.h"
#include "run/playerHearts.h"
#include "services/cameraScript.h"
#include "services/soundManager.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleController.h"

namespace game {

gameManager::gameManager() {
    offer("onTouchBegin", &gameManager::onTouchBegin);
}

void gameManager::onStart() {
    platform::Store& store = engine().store;
    // While isTestingTut is set the lesson appears again, even if the store says that it is done.
    tutCompleted = store.getInt("tutCompleted") == 1 && !isTestingTut;
    if (!tutCompleted) showTutorial();

    // The first 100 coins are given once. The mark is stored in the same group as the coins, so
    // the two belong together.
    if (platform::Store::Group together(store); store.getInt("bonus-0") == 0) {
        earn(engine(), 100);
        store.set("bonus-0", 1);
    }
    engine().clock.clearScales();
    if (auto* sounds = find<soundManager>("soundManager")) sounds->gameManager = this;
    bestScore = store.getInt("bestScore");
    if (auto* driver = playerCharacter ? playerCharacter->get<setupPerson>() : nullptr; driver && carPlayer) {
        driver->sitIn(*carPlayer);
        resetCharHealth();
    }
    // Joined with "or", so a vehicle that is invincible by itself stays so.
    if (auto* health = carPlayer ? carPlayer->get<healthManager>() : nullptr) health->isInvinsible |= invinsible;
    nextDirection();

    // Volumes of the last scene go first. Mute and the rising volume of the run have separate
    // names, so the rise can't undo the mute.
    engine().audio.volume.clear();
    if (store.getInt("mute") == 1) engine().audio.volume.set("mute", 0);
    run(increaseVolume());
}

RunScreen* gameManager::screen() const {
    return find<RunScreen>("mainGui");
}

// --- the lesson

void gameManager::showTutorial() {
    tutMain.show(true);
    leftTut.show(true);
    rightTut.show(false);
    bothTut.show(false);
}

// Each step answers just while its own picture is shown, which enforces the order left, right,
// both.
void gameManager::leftTouch() {
    if (tutCompleted || !leftTut->isActive()) return;
    leftTut.show(false);
    rightTut.show(true);
}

void gameManager::rightToucht() {
    if (tutCompleted || !rightTut->isActive()) return;
    rightTut.show(false);
    bothTut.show(true);
}

void gameManager::touchBoth() {
    if (bothTut->isActive()) completeTut();
}

void gameManager::completeTut() {
    // Hidden even if the lesson was done before, as startGame() calls this for each run outside a
    // match. The rest happens once.
    tutMain.show(false);
    if (tutCompleted) return;
    tutCompleted = true;
    engine().store.set("tutCompleted", 1);
    if (screen()) screen()->checkPhase();  // from now on it invites to play
}

// --- the start

void gameManager::onTouchBegin() {
    if (tutCompleted && !scene().isMatch && sceneLoaded) startGame();
}

void gameManager::startGame() {
    // A second start is ignored. A match may start at any time, while a normal run needs both
    // canStart and isWaiting.
    if (isGameStarted || (!scene().isMatch && !(canStart && isWaiting))) return;
    if (!scene().isMatch) completeTut();
    if (auto* camera = find<cameraScript>("MainCamera")) camera->gameStarted = true;
    if (auto* driver = carPlayer ? carPlayer->get<vehicleController>() : nullptr) driver->enter();
    if (screen()) screen()->playGame();
    // Must be set before the first addScorePerSecond() below, since addScore() drops points while
    // no run is on.
    isGameStarted = true;
    if (auto* police = find<copsManager>("copsManager")) scene().isMatch ? police->startRoyale() : police->addStar();
    // Also the place in currentCopScore of the score that brings the next star.
    currentCopLevel = 1;
    addScorePerSecond();
    auto* packages = find<pickupManager>("pickupManager");
    if (packages && !(screen() && screen()->classicMode)) packages->initialCarePackage();
}

void gameManager::gameReady() {
    mainCanvas.trigger("fadeOut");
}

// Rises by half the frame time, so a target of 1 takes two seconds. The last step may overshoot,
// which the final line sets right.
Routine gameManager::increaseVolume() {
    // The target changes when the player gets in or out meanwhile.
    for (float volume = 0; volume < volumeTarget; co_await endOfFrame()) {
        engine().audio.volume.set("run", volume);
        volume += 0.5f * engine().clock.frameTime();
    }
    engine().audio.volume.set("run", volumeTarget);
}

// --- traffic lights

void gameManager::nextDirection() {
    // The pause takes off 5 and this adds 95, so the directions go 0, 90, 180, 270. After 270 the
    // pause leaves 265, which leads back to 0.
    allowedDirection = allowedDirection == 265 ? 0 : allowedDirection + 95;
    delay(&gameManager::pauseLights, 10);
}

void gameManager::pauseLights() {
    // For 3 seconds the value lies between two directions, before the next one gets its turn of
    // 10.
    allowedDirection -= 5;
    delay(&gameManager::nextDirection, 3);
}

// --- score and coins

void gameManager::addScorePerSecond() {
    // Scheduled before anything else, so that an event which skips the points doesn't end the
    // chain.
    delay(&gameManager::addScorePerSecond, 1);
    if (const auto* events = find<Activities>("activityEventManager"); events && events->eventActive) return;
    // Whole numbers: level 1 gives 1 point, level 3 gives 3 and level 6 gives 10.
    addScore(alienActive ? 50 : currentCopLevel * currentCopLevel / 4 + 1);
}

void gameManager::addScore(int amount, SceneObject* locationToStowAt) {
    if (isGameOver || !isGameStarted) return;
    const bool isCounted = screen() && amount > 99 && amount != tankPoints;  // by the interface, bit by bit
    if (isCounted) {
        // The score isn't raised here, or these points would count twice. Without an interface
        // even large amounts go straight to the score below.
        screen()->addScoreBig(amount, locationToStowAt);
    } else {
        score += amount;
        if (screen()) screen()->addScore(amount, locationToStowAt);
    }
    checkCopLevel();
}

void gameManager::checkCopLevel() {
    // The size is checked first, as the level is used as an index in the next line.
    if (scene().isMatch || currentCopLevel >= static_cast<int>(currentCopScore.size())) return;
    if (score <= currentCopScore[currentCopLevel]) return;
    if (auto* police = find<copsManager>("copsManager")) police->addStar();
    // One level at most per call. After a large jump in score, later calls catch up, and reaching
    // level 10 brings the aliens.
    if (++currentCopLevel > 9) alienActive = true;
}

void gameManager::addMoney(int amount, bool counting) {
    if (screen()) screen()->addMoney(amount, counting);
    // Counted for the quest even when there is no interface to show the coins.
    tellProgress(scene(), sideQuests::cashEarned, amount);
}

// --- hearts

playerHearts& gameManager::hearts() const {
    // The playerHearts component must be present, as it is used without a check.
    return *get<playerHearts>();
}

void gameManager::removeHearth(bool forceRemove, bool fromLocal) {
    // A loss that isn't reported as local leaves these hearts untouched.
    if (fromLocal) hearts().removeHearth(forceRemove);
}
void gameManager::addHearth() {
    hearts().addHearth();
}
void gameManager::setHealthLevel(int level) {
    hearts().setHealthLevel(level);
}
void gameManager::resetCharHealth() {
    hearts().resetCharHealth();
}

}  // namespace game
