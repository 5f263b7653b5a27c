/*
 * Leads from the main screen to the online menu and on into a match. openBR() and closeBR() swap
 * the two through showMainScreen(), which also switches the music. Whether the menu is open is
 * kept in the touchListener's `mpMenuActive`, which isOpen() reads back. The online button follows
 * the `disableMP` setting, and the quest button moves and changes its neighbours along with it.
 */
#include "ui/onlineEntry.h"

#include <algorithm>
#include <string>

#include "core/ranks.h"
#include "online/dontDestroyV2.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "services/fadeSound.h"
#include "services/sharedSettings.h"
#include "services/soundManager.h"
#include "ui/gameGUI.h"
#include "ui/touchListener.h"
#include "world/building/lightManagerNew.h"

namespace game {

namespace {

// `direction` picks which side of the widget's navigation is set. Without a target that side is
// cleared; without a widget to start from, nothing happens.
void setNeighbour(const LayoutField& from, Ref<platform::Selectable> platform::Navigation::*direction,
                  const LayoutField& to) {
    auto* widget = from ? from->get<platform::Selectable>() : nullptr;
    if (widget) widget->navigation.*direction = to ? to->get<platform::Selectable>() : nullptr;
}

}  // namespace

/// It stands where there is no online button.
void onlineEntry::placeQuestButton(bool isOpen) {
    auto* place = btnQuests ? btnQuests->get<platform::RectTransform>() : nullptr;
    if (place) place->setAnchoredPosition({isOpen ? -180 : -90, place->anchoredPosition().y});
}

void onlineEntry::switchMusic(bool isOn) {
    auto* sounds = find<soundManager>("soundManager");
    if (sounds && sounds->musicSource) sounds->musicSource->switchOn(isOn);
}

void onlineEntry::onStart() {
    switchMusic(true);  // the end of a match has silenced it
    const auto* settings = find<sharedSettings>("gameSettings");
    // Without settings the online button counts as absent.
    placeQuestButton(settings && !settings->disableMP);
    setRankImg(engine().store.getInt("mpRank"));
}

void onlineEntry::showMainScreen(bool isShown) {
    menu.show(isShown);
    hud.show(isShown);
    if (auto* listener = find<touchListener>("gameManager")) listener->mpMenuActive = !isShown;
    switchMusic(isShown);
}

bool onlineEntry::isOpen() const {
    const auto* listener = find<touchListener>("gameManager");
    return listener && listener->mpMenuActive;
}

void onlineEntry::openBR() {
    auto* online = find<dontDestroyV2>("networkManager");
    // Checked before anything is hidden, so the main screen stays when there is nothing to connect
    // with, and a second press does nothing.
    if (!online || isOpen()) return;
    showMainScreen(false);
    if (auto* light = find<lightManagerNew>("lightPivot")) light->setmpLight();
    online->connectToMultiplayer();
}

void onlineEntry::closeBR() {
    showMainScreen(true);
    if (auto* gui = get<gameGUI>(); gui && gui->usesController()) brButton.select();
}

// --- the button

void onlineEntry::enableMPInvoked() {
    auto* gui = get<gameGUI>();
    const auto* settings = find<sharedSettings>("gameSettings");
    if (!gui || !settings) return;
    gui->disableMP = settings->disableMP;
    const bool isOpen = !settings->disableMP;
    // Goes on only when the button has to change. The copy in the gameGUI is brought up to date
    // before this, even if the button stays as it is.
    if (!brButton || brButton->isSwitchedOn() == isOpen) return;
    if (isOpen) setRankImg(engine().store.getInt("mpRank"));
    brButton.show(isOpen);
    placeQuestButton(isOpen);
    // Open, the way goes from quests to the online button and from settings back to it. Closed,
    // quests and settings point at each other, so that the selection can't land on a hidden
    // button.
    setNeighbour(btnQuests, &platform::Navigation::right, isOpen ? brButton : settingsBtn);
    setNeighbour(settingsBtn, &platform::Navigation::left, isOpen ? brButton : btnQuests);
}

void onlineEntry::setRankImg(int mpRank) {
    if (scene().isMatch || !brButtonImage) return;
    // The clamp keeps a stored rank within the pictures: -1 gives "rank.0", and one past the end
    // gives the last.
    if (auto* picture = brButtonImage->get<platform::SpriteImage>())
        picture->sprite =
            engine().interface.sprites.find("rank." + std::to_string(std::clamp(mpRank, 0, rankCount - 1)));
}

// --- into a match

void onlineEntry::startMPRoutine() {
    engine().clock.clearScales();
    // Also sets `mpMenuActive` back to false, so from here on isOpen() no longer holds.
    showMainScreen(true);
    auto* gui = get<gameGUI>();
    gui->gamePhase = Phase::loading;
    gui->checkPhase();
    matchLoads.show(true);
    cover.trigger("fadeIn");
    run(fadeSound(engine()));
}

}  // namespace game
