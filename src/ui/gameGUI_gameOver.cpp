#include "core/onlinePart.h"
#include "core/prize.h"
#include "core/purse.h"
#include "online/networkManagerRooms.h"
#include "run/gameManager.h"
#include "services/fadeSound.h"
#include "services/sharedSettings.h"
#include "services/soundManager.h"
#include "services/translate.h"
#include "ui/dailyCompetition.h"
#include "ui/gameGUI.h"
#include "ui/map/worldMapScreen.h"
#include "ui/rewardOffers.h"

/// The end of a run: slow motion, the reason, what the run brought, and the way into the next one.
namespace game {

namespace {

std::string inWords(RunEnd end, const Engine& engine) {
    switch (end) {
        case RunEnd::wrecked:
            return translatedNow(engine, 4, "wrecked");
        case RunEnd::done:
            return translatedNow(engine, 17, "done");
        case RunEnd::arrested:
            return translatedNow(engine, 19, "arrested");
        case RunEnd::soaked:
            return translatedNow(engine, 71, "soaked");
        case RunEnd::debugged:
            return translatedNow(engine, 130, "debugged");
        case RunEnd::givenUp:
            return translatedNow(engine, "given up");
    }
    return {};
}

}  // namespace

void gameGUI::gameOver(RunEnd end) {
    storeScores();  // at once: the player may be in the next run before the result shows
    run(stopGame(inWords(end, engine())));
    gameIsOver = true;
    gamePhase = Phase::gameover;
    checkPhase();
    // The wreck has the screen to itself; the result and the ways on come when time runs again.
    for (LayoutField* later : {&gameName1, &gameName2, &bars, &gameOverPanel, &restartBtn, &settingsBtn})
        later->show(false);
}

void gameGUI::gameOverViaGameManager() {
    get<worldMapScreen>()->closeAtOnce();
    if (gameManager) gameManager->gameOver(RunEnd::givenUp);
}

Routine gameGUI::stopGame(std::string reason) {
    platform::Store& store = engine().store;
    platform::Clock& clock = engine().clock;
    clearPauseBtn.show(false);
    for (const auto& [key, enough] : {std::pair{"gamesPlayed", 4}, {"ads", 5}})
        if (store.getInt(key) < enough) store.add(key, 1);
    clock.clearScales();

    for (float scale = 1; scale >= 0.4f; co_await endOfFrame()) {
        scale -= clock.frameTime();
        clock.setScale("game over", scale);
    }
    co_await seconds(0.4f);
    gameOverText.write(reason);
    gameOverText.show(true);
    gameOverPanel.show(true);
    restartBtn.show(true);  // who wants to try again at once doesn't wait for the result
    if (soundManager) soundManager->playSingle("gameOver", 1);
    co_await seconds(1);
    clock.clearScale("game over");

    gameOverText.show(false);
    bars.show(true);
    co_await seconds(0.3f);
    get<rewardOffers>()->show();
    co_await seconds(0.3f);
    showThirdBar();
    co_await seconds(0.3f);
    if (auto* shared = find<sharedSettings>("gameSettings")) shared->fetchAgain();
    co_await seconds(0.3f);
    showBestScore();
    for (LayoutField* way : {&gameName1, &gameName2, &settingsBtn}) way->show(true);
}

/// What is ready comes first; else the way to the next prize and the place in the competition take turns.
void gameGUI::showThirdBar() {
    auto& competition = *get<dailyCompetition>();
    const int owned = coins(engine());
    if (competition.checkCompFinished()) return competition.checkRank();
    if (owned >= turnPrice) return showPrizeBar(owned);
    const bool isPrizesTurn = engine().store.getInt("alternateComp") != 0;
    engine().store.set("alternateComp", !isPrizesTurn);
    isPrizesTurn ? showPrizeBar(owned) : competition.checkRank();
}

/// Coins that come now count towards the next prize, and may be enough for it.
void gameGUI::followPurse(int coins) {
    if (!bars.isShown() || btnWinCharacter.isShown()) return;
    const bool showsPlace = get<dailyCompetition>()->showsPlace();
    if (bar3.isShown() || (showsPlace && coins >= turnPrice)) showPrizeBar(coins);
}

void gameGUI::showPrizeBar(int coins) {
    get<dailyCompetition>()->hideBars();  // theirs is the same place
    const bool canSpin = coins >= turnPrice;
    bar3.write(canSpin ? winAPrize : std::to_string(turnPrice - coins) + " " + cashToGo);
    bar3.show(true);
    bar3.trigger("go");
    btnWinCharacter.show(canSpin);
    if (canSpin) delay(&gameGUI::playBtnPopSound, 0.65f);
}

void gameGUI::storeScores() {
    for (const char* key : {"dailyScore", classicMode ? "bestScoreHC" : "bestScore"})
        engine().store.raise(key, scoreAmount);
}

void gameGUI::showBestScore() {
    const int stored = engine().store.getInt(classicMode ? "bestScoreHC" : "bestScore");
    bestText.write(scoreAmount >= stored ? newHighString : best + "# " + std::to_string(stored));
    bestText.show(true);
}

// --- the next run

void gameGUI::restartLevel() {
    if (gamePhase == Phase::loading) return;
    endRoutines();  // the end of the old run would slow time again
    engine().clock.clearScales();
    run(RestartLevel());
    checkPhase();
}

Routine gameGUI::RestartLevel() {
    gamePhase = Phase::loading;
    cover.trigger("fadeIn");
    run(fadeSound(engine()));
    co_await seconds(0.6f);
    if (auto* shared = find<sharedSettings>("gameSettings")) shared->fetchAgain();
    auto* lobby = scene().isMatch ? onlinePart<networkManagerRooms>(scene()) : nullptr;
    lobby ? lobby->disconnectFromMP() : scene().load(scene().activeName());
}

}  // namespace game
