/*
 * Runs the screens of a gameplay scene as a small state machine. Buttons and the back key change
 * gamePhase, and checkPhase() then brings the widgets, the key navigation and the run controller
 * in line with it. A change of phase shows nothing until checkPhase() has run. previousPhase
 * remembers a single step back, which goBack() takes and repairs where screens are nested. In a
 * match the phases are not applied, and the back key works the pause instead.
 */
#include "ui/gameGUI.h"

#include <utility>

#include "core/prize.h"
#include "core/purse.h"
#include "platform/input/input.h"
#include "platform/widgets/dropdown.h"
#include "platform/widgets/selectable.h"
#include "run/gameManager.h"
#include "services/inputRouter.h"
#include "services/sharedSettings.h"
#include "services/soundManager.h"
#include "services/translate.h"
#include "ui/adsManager.h"
#include "ui/dailyCompetition.h"
#include "ui/onlineEntry.h"
#include "ui/presentReveal.h"
#include "ui/purseCounter.h"

namespace game {

namespace {

using enum Phase::Screen;

/// Where each widget shows. What is not named here is switched by other rules.
constexpr std::pair<std::string_view, unsigned> shownIn[] = {
    {"gameName1", waiting | gameover},
    {"gameName2", waiting | gameover},
    {"score", waiting | playing | gameover},
    {"money", waiting | playing | gameover},
    {"clearPauseBtn", waiting | playing},
    {"map", playing},
    {"itemObjectsGUI", waiting | playing | subScreens},  // dimmed behind a sub-screen
    {"LenR", waiting},
    {"btnPlayNew", waiting},
    {"characterSelectBtn", waiting},
    {"settingsBtn", waiting | gameover},
    {"btnQuests", waiting},
    {"brButton", waiting},
    {"hardcoreModeText", waiting},
    {"transparantLayer", subScreens},
    {"returnBtn", subScreens},
    {"muteBtn", settings},
    {"noMusicBtn", settings},
    {"batteryBtn", settings},
    {"topDownBtn", settings},
    {"angleBtn", settings},
    {"classicBtn", settings},
    {"creditsBtn", settings},
    {"languageBtn", settings},
    {"privacyBtn", settings},
    {"termsBtn", settings},
    {"withdrawCBtn", settings},
    {"settingsTexts", settings},
    {"creditsObject", credits},
    {"languagePanel", language},
    {"questScrollObject", quests},
    {"leaderboardListObject", dailyComp},
    {"promoAd", showAd},
    {"gameOverPanel", gameover},
    {"bars", gameover},
    {"restartBtn", gameover},
};

}  // namespace

gameGUI::gameGUI() {
    offer("settings", &gameGUI::settings);
    offer("quests", &gameGUI::quests);
    offer("dailyComp", &gameGUI::dailyComp);
    offer("selectCharacter", &gameGUI::selectCharacter);
    offer("winNewCharacter", &gameGUI::winNewCharacter);
    offer("goBack", &gameGUI::goBack);
    offer("togglePause", &gameGUI::togglePause);
    offer("toggleExit", &gameGUI::toggleExit);
    offer("toggleMute", &gameGUI::toggleMute);
    offer("toggleNoMusic", &gameGUI::toggleNoMusic);
    offer("toggleTopDown", &gameGUI::toggleTopDown);
    offer("toggleAngleView", &gameGUI::toggleAngleView);
    offer("toggleBattery", &gameGUI::toggleBattery);
    offer("toggleClassic", &gameGUI::toggleClassic);
    offer("deletePrefs", &gameGUI::deletePrefs);
    offer("showCredits", &gameGUI::showCredits);
    offer("showLanguage", &gameGUI::showLanguage);
    offer("withdrawConsent", &gameGUI::withdrawConsent);
    offer("openPrivacy", &gameGUI::openPrivacy);
    offer("openTerms", &gameGUI::openTerms);
    offer("openPromoAd", &gameGUI::openPromoAd);
    offer("openSocial1", &gameGUI::openSocial1);
    offer("openSocial2", &gameGUI::openSocial2);
    offer("openSocial3", &gameGUI::openSocial3);
    offer("openSocial4", &gameGUI::openSocial4);
    offer("openBR", &gameGUI::openBR);
    offer("spawnInCopCar", &gameGUI::spawnInCopCar);
    offer("boostCopCar", &gameGUI::boostCopCar);
    offer("restartLevel", &gameGUI::restartLevel);
    offer("gameOverViaGameManager", &gameGUI::gameOverViaGameManager);
    offer("exitVehicle", &gameGUI::exitVehicle);
    offer("enteringVehicle", &gameGUI::enteringVehicle);
    offer("swapVehicle", &gameGUI::swapVehicle);
    offer("cancelEnter", &gameGUI::cancelEnter);
    offer("useShootButton", &gameGUI::useShootButton);
}

void gameGUI::onStart() {
    // These come first because the calls below use them: checkPhase() asks gameManager and,
    // through usesController(), the input router.
    gameManager = find<game::gameManager>("gameManager");
    soundManager = find<game::soundManager>("soundManager");
    inputController = find<inputRouter>("controllerManager");
    if (auto* counter = money ? money->get<purseCounter>() : nullptr) {
        counter->catchUp();  // the welcome gift lies in it already
        // Connected after catchUp(), so a change reported while the counter catches up doesn't
        // reach followPurse().
        counter->changed.listen([this](const platform::Value& coins) { followPurse(platform::as<int>(coins)); });
    }
    // Must precede checkPhase(): it reads disableMP and may switch the phase to the advertisement.
    initGame();
    checkPhase();
}

void gameGUI::initGame() {
    const auto& store = engine().store;
    if (const auto* shared = find<sharedSettings>("gameSettings")) disableMP = shared->disableMP;
    // One of the three is enough: a match, a device marked as weak, or the battery setting.
    limitMapGeneration = scene().isMatch || store.getInt("lowSpecDevice") == 1 || store.getInt("battery") == 1;
    loadSettings();
    showScore();
    if (!scene().isMatch) promote();
}

/// Once after each start of the game, where the settings ask for it.
void gameGUI::promote() {
    constexpr std::string_view isDue = "showStartupAd";
    const auto* shared = find<sharedSettings>("gameSettings");
    if (!shared || !shared->showStartupAd || engine().store.getInt(isDue) != 1) return;
    // Cleared before the screen shows, so later scenes skip it until the value is set to 1 again.
    engine().store.set(isDue, 0);
    // The old phase is kept for goBack(). Nothing is shown yet; onStart() calls checkPhase()
    // afterwards.
    previousPhase = std::exchange(gamePhase, Phase::showAd);
}

bool gameGUI::usesController() const {
    // Without a router the player counts as one who touches the screen.
    return inputController && inputController->hasUsedController;
}

void gameGUI::onFrame() {
    // Renewed in each frame in which the main screen isn't open, so it holds the last such moment
    // when back() compares it.
    if (!isAtStart()) wasElsewhereAt_ = engine().clock.realNow();  // before a press that the scene begins with
    if (engine().input.wentDown(platform::Key::escape)) back();
    if (gamePhase == Phase::credits) scrollCredits();
}

/// The main screen lies open to him.
bool gameGUI::isAtStart() const {
    const auto* online = get<onlineEntry>();
    return gamePhase == Phase::waiting && gameManager && gameManager->sceneLoaded && !pause && !animating &&
           !(online && online->isOpen());
}

/// The key that leads out of wherever the player is. Whoever hammers it on his way to the main screen doesn't leave the
/// game, too.
void gameGUI::back() {
    if (const auto* online = get<onlineEntry>(); online && online->isOpen()) return;  // the lobby has the keys
    auto* present = find<presentReveal>("presentReveal");
    // On these two screens the key goes on to goBack(), which dismisses the present itself and, if
    // it is gone then, leaves the screen with the same press.
    const bool isAtRewards =
        gamePhase == Phase::quests || gamePhase == Phase::dailyComp;  // which the key leaves at once
    if (present && present->isThere() && !isAtRewards) return present->dismiss();
    if (const auto* videos = find<adsManager>("adsManager"); videos && videos->isShowing()) return;
    constexpr double toSeeIt = 0.7;  // s
    // The pause is asked before the phase: with the map open over the main screen, the key must
    // close it and not quit the game. While loading, outside a match, the key does nothing.
    if (gamePhase == Phase::playing || pause || animating || scene().isMatch)
        togglePause();
    else if (gamePhase == Phase::gameover)
        restartLevel();
    else if (gamePhase != Phase::waiting && gamePhase != Phase::loading)
        goBack();
    else if (gamePhase == Phase::waiting && engine().clock.realNow() > wasElsewhereAt_ + toSeeIt)
        engine().device.quit();
}

// --- phases

void gameGUI::checkPhase() {
    // Widgets of a match are left as they are; the table would switch them by a phase that a match
    // doesn't follow.
    if (scene().isMatch) return;
    if (gamePhase == Phase::none) engine().log.information("there is no phase");
    if (pause && (gamePhase & (waiting | playing))) return;  // the map lies over them

    // Phases are bits, so one mask can name several: settingsBtn, with waiting | gameover, shows
    // in both and is hidden in the settings. The table goes first, as the lines after it correct
    // its result and would be overwritten otherwise.
    for (const auto& [name, shown] : shownIn) field(name)->show(shown & gamePhase);
    btnPlayNew.show(gamePhase == waiting && usesController());
    LenR.show(gamePhase == waiting && !usesController() && gameManager && gameManager->tutCompleted);
    // The next three only hide. Where their conditions don't hold, the decision of the table
    // stands.
    if (disableMP) brButton.show(false);
    if (classicMode || gameIsOver) itemObjectsGUI.show(false);
    if (!classicMode) hardcoreModeText.show(false);
    // Narrows what the table has just shown: the links need an address and a player without a
    // controller, the withdrawal a stored 1. In other phases the table has hidden all three
    // already.
    if (gamePhase == Phase::settings) {
        const auto* shared = find<sharedSettings>("gameSettings");
        privacyBtn.show(!usesController() && shared && !shared->privacyLink.empty());
        termsBtn.show(!usesController() && shared && !shared->termsLink.empty());
        withdrawCBtn.show(engine().store.getInt("canCollectPi") == 1);
    }
    // The widget below which keys enter the screen; null for screens that have no such place.
    const SceneObject* first = gamePhase == Phase::settings    ? muteBtn.get()
                               : gamePhase == language         ? btnEnglish.get()
                               : gamePhase == Phase::dailyComp ? leaderboardListObject.get()
                                                               : nullptr;
    auto* inside = first ? first->getInChildren<platform::Selectable>() : nullptr;
    auto* way = returnBtn ? returnBtn->get<platform::Selectable>() : nullptr;
    if (way && gamePhase != Phase::quests)  // leads keys into the screen; the quest book does so itself
        way->navigation.down = way->navigation.right = inside;
    if (gamePhase == gameover) stars.show(false);

    // Left untouched in a run and at its end. Otherwise it follows the phase, so opening a
    // sub-screen from the main screen makes it false and returning makes it true.
    if (gameManager && gamePhase != playing && gamePhase != gameover) gameManager->isWaiting = gamePhase == waiting;
    if (!usesController()) return;
    if (gamePhase == waiting) btnPlayNew.select();
    auto& selection = engine().interface.selection;
    // Keeps a selection that is still visible. The test comes after the widgets were switched, so
    // a button that this change of phase has hidden counts as lost and the return button takes
    // over.
    if (!(gamePhase & subScreens) || (selection.get() && selection.get()->isActive())) return;
    returnBtn.select();
    if (gamePhase == Phase::dailyComp && inside) selection.set(inside);  // a reward waits
}

void gameGUI::playGame() {
    if (scene().isMatch) return;
    // previousPhase stays as it is, since a run is not a screen to go back from.
    gamePhase = Phase::playing;
    checkPhase();
}

void gameGUI::openScreen(Phase::Screen phase) {
    // Saved before the phase is overwritten. There is one slot, so opening a second screen from
    // the first forgets where the first came from; goBack() makes up for that.
    previousPhase = gamePhase;
    gamePhase = phase;
    checkPhase();
}

void gameGUI::settings() {
    openScreen(Phase::settings);
}
void gameGUI::quests() {
    openScreen(Phase::quests);
}
void gameGUI::dailyComp() {
    openScreen(Phase::dailyComp);
}
void gameGUI::selectCharacter() {
    // Leaves for another scene instead of opening a sub-screen, so neither phase changes.
    scene().load("characterSelectScene");
}
void gameGUI::winNewCharacter() {
    scene().load("winVehicle");
}

// Undoes one step: an open language list or a present that stays after dismiss() stops it early,
// and otherwise the remembered phase returns.
void gameGUI::goBack() {
    const auto* languages = btnEnglish ? btnEnglish->get<platform::Dropdown>() : nullptr;
    if (languages && languages->isOpen()) return;  // the key closes the list
    if (auto* present = find<presentReveal>("presentReveal"); present && present->isThere()) {
        present->dismiss();
        if (present->isThere()) return;  // it is being opened
    }
    // Once the reward was taken, the bars of the competition make way for the prize bar, which
    // needs at least turnPrice coins; exactly that many suffice.
    if (gamePhase == Phase::dailyComp && justClaimedDR) {
        get<dailyCompetition>()->hideBars();
        if (const int owned = coins(engine()); owned >= turnPrice) showPrizeBar(owned);
    }
    const bool wasInSettings = gamePhase == Phase::credits || gamePhase == Phase::language;
    gamePhase = previousPhase;
    // Credits and language lie below the settings, so the slot held the settings themselves.
    // Without this, the next step back would lead from the settings to the settings; now it leads
    // to the main screen or the end of the run.
    if (wasInSettings) previousPhase = gameIsOver ? gameover : waiting;
    checkPhase();
}

void gameGUI::playBtnPopSound() {
    // A scene without a sound manager stays silent.
    if (soundManager) soundManager->playSingle("btnPop", 1);
}

// The fields hold English texts from their declarations, which stand until they are replaced here.
void gameGUI::translateStrings() {
    translate(*this, cashToGo, 61);
    translate(*this, winAPrize, 63);
    translate(*this, cashEarned, 75);
    translate(*this, best, 62);
    translate(*this, newHighString, 14);
    translate(*this, claimRewardString, 6);
    translate(*this, timeLeftString, 76);
    translate(*this, meString, 158);
}

}  // namespace game
