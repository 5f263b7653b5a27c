#include "core/purse.h"
#include "managers/ActivityEventManager.h"
#include "managers/gameGUI.h"
#include "managers/gameManager.h"
#include "services/soundManager.h"
#include "ui/pointGui.h"
#include "ui/purseCounter.h"

/// The counters of points and coins. Several bonuses may count at once: each adds its steps to what is there.
namespace game {

namespace {
constexpr float countLasts = 2;  // s
}

void gameGUI::showScore() {
    score.write(std::to_string(scoreAmount));
}

int gameGUI::countingStep(int amount) const {
    return static_cast<int>(engine().clock.frameTime() / countLasts * static_cast<float>(amount)) + 1;
}

// --- points

void gameGUI::addScore(int amount, SceneObject* locationToShowAt) {
    if (scene().isMatch) return;
    scoreAmount += amount;
    showScore();
    if (scoreManagerGui) scoreManagerGui->showScore(amount, locationToShowAt);
}

void gameGUI::addScoreBig(int amount, SceneObject* locationToShowAt) {
    run(addBigRoutine(amount));
    if (scoreManagerGui) scoreManagerGui->showScore(amount, locationToShowAt);
}

void gameGUI::addScoreCounting(int amount) {
    if (gameManager && !gameManager->isGameOver) run(countScore(amount));
}

Routine gameGUI::addBigRoutine(int amount) {
    if (!gameManager || gameManager->isGameOver || !gameManager->isGameStarted) co_return;
    bonusScore.write(std::to_string(amount));
    bonusScore.show(true);
    itemObjectsGUI.show(false);
    co_await seconds(1);
    run(countScore(amount));
}

Routine gameGUI::countScore(int amount) {
    if (!gameManager || !gameManager->isGameStarted) co_return;
    itemObjectsGUI.show(false);
    int counted = 0, frames = 0;
    while (counted < amount) {
        bonusScore.write(std::to_string(amount - counted));
        const int step = countingStep(amount);
        counted += step;
        scoreAmount += step;
        showScore();
        if (++frames > 4) {
            frames = 0;
            if (soundManager) soundManager->playSingle("tik", 1);
        }
        co_await endOfFrame();
    }
    gameManager->score += counted;
    itemObjectsGUI.show(!classicMode && gamePhase == "playing");
    bonusScore.show(false);
}

void gameGUI::doubleScore() {
    run(doubleScoreRoutine());
}

Routine gameGUI::doubleScoreRoutine() {
    const int amount = scoreAmount;
    int counted = 0;
    while (counted < amount) {
        const int step = countingStep(amount);
        counted += step;
        scoreAmount += step;
        showScore();
        co_await endOfFrame();
    }
}

Routine gameGUI::addExtraScore(int amountToAdd) {
    auto* events = find<ActivityEventManager>("activityEventManager");
    itemObjectsGUI.show(false);
    int counted = 0;
    while (counted < amountToAdd) {
        const int step = countingStep(amountToAdd);
        counted += step;
        scoreAmount += step;
        showScore();
        if (events) events->showScore(std::to_string(std::max(0, amountToAdd - counted)));
        co_await endOfFrame();
    }
    itemObjectsGUI.show(!classicMode && gamePhase == "playing");
    if (gameManager) gameManager->score += counted;
}

// --- coins

/// All coins are the player's at once; `counting` lets the counter follow one by one.
void gameGUI::addMoney(int amount, bool counting) {
    earn(engine(), amount);
    auto* counter = money ? money->get<purseCounter>() : nullptr;
    if (counter && !counting) counter->catchUp();
}

}  // namespace game
