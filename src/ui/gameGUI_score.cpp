#include "core/purse.h"
#include "progression/events/ActivityEventManager.h"
#include "run/gameManager.h"
#include "services/soundManager.h"
#include "ui/gameGUI.h"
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

/// Adds this frame's share of a bonus to the counter, and takes it from what is left of it. The last step may go
/// beyond.
void gameGUI::countStep(int amount, int& left) {
    const int step = static_cast<int>(engine().clock.frameTime() / countLasts * static_cast<float>(amount)) + 1;
    scoreAmount += step;
    uncounted_ -= std::min(step, left);
    left -= step;
    showScore();
}

int gameGUI::finishCounting() {
    endRoutines();  // those that count
    scoreAmount += std::exchange(uncounted_, 0);
    showScore();
    bonusScore.show(false);
    return scoreAmount;
}

void gameGUI::showItems() {
    itemObjectsGUI.show(!classicMode && gamePhase == Phase::playing);
}

// --- points

void gameGUI::addScore(int amount, SceneObject* locationToShowAt) {
    if (scene().isMatch) return;
    scoreAmount += amount;
    showScore();
    if (scoreManagerGui) scoreManagerGui->showScore(amount, locationToShowAt);
}

void gameGUI::addScoreBig(int amount, SceneObject* locationToShowAt) {
    uncounted_ += amount;
    run(addBigRoutine(amount));
    if (scoreManagerGui) scoreManagerGui->showScore(amount, locationToShowAt);
}

void gameGUI::addScoreCounting(int amount) {
    if (!gameManager || gameManager->isGameOver || !gameManager->isGameStarted) return;
    uncounted_ += amount;
    run(countScore(amount));
}

Routine gameGUI::addBigRoutine(int amount) {
    bonusScore.write(std::to_string(amount));
    bonusScore.show(true);
    itemObjectsGUI.show(false);
    co_await seconds(1);
    run(countScore(amount));
}

Routine gameGUI::countScore(int amount) {
    itemObjectsGUI.show(false);
    int left = amount;
    for (int frame = 1; left > 0; ++frame) {
        bonusScore.write(std::to_string(left));
        countStep(amount, left);
        if (frame % 5 == 0 && soundManager) soundManager->playSingle("tik", 1);
        co_await endOfFrame();
    }
    gameManager->score += amount - left;
    showItems();
    bonusScore.show(false);
}

void gameGUI::doubleScore() {
    uncounted_ += scoreAmount;
    run(doubleScoreRoutine());
}

Routine gameGUI::doubleScoreRoutine() {
    const int amount = scoreAmount;
    for (int left = amount; left > 0; co_await endOfFrame()) countStep(amount, left);
}

void gameGUI::addExtraScore(int amountToAdd) {
    uncounted_ += amountToAdd;
    run(countExtraScore(amountToAdd));
}

Routine gameGUI::countExtraScore(int amountToAdd) {
    auto* events = find<ActivityEventManager>("activityEventManager");
    int left = amountToAdd;
    while (left > 0) {
        countStep(amountToAdd, left);
        if (events) events->showScore(std::to_string(std::max(0, left)));
        co_await endOfFrame();
    }
    if (gameManager) gameManager->score += amountToAdd - left;
}

// --- coins

/// All coins are the player's at once; `counting` lets the counter follow one by one.
void gameGUI::addMoney(int amount, bool counting) {
    earn(engine(), amount);
    auto* counter = money ? money->get<purseCounter>() : nullptr;
    if (counter && !counting) counter->catchUp();
}

}  // namespace game
