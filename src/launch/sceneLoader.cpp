/*
 * Leads from the age page over the consent page to the splash scene, skipping what the store
 * already has an answer to. The layout reaches the handlers by the names offered in the
 * constructor. Each answer is stored first, then the next page is shown or loadNext called, where
 * all ways meet. showPage picks the page and draws the consent box from hasAccepted_.
 */
#include "launch/sceneLoader.h"

#include <cmath>

#include "core/keys.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/slider.h"
#include "services/inputReminder.h"
#include "services/sharedSettings.h"

namespace game {

sceneLoader::sceneLoader() {
    offer("confirmButton", &sceneLoader::confirmButton);
    offer("toggleAccept", &sceneLoader::toggleAccept);
    offer("confirmButton2", &sceneLoader::confirmButton2);
    offer("confirmWithoutConsent", &sceneLoader::confirmWithoutConsent);
    offer("openPrivacyPolicy", &sceneLoader::openPrivacyPolicy);
    offer("closeApp", &sceneLoader::closeApp);
    offer("loadNext", &sceneLoader::loadNext);
}

void sceneLoader::onStart() {
    const auto& store = engine().store;
    const auto* shared = find<sharedSettings>("gameSettings");
    policyBtn.show(shared && !shared->privacyLink.empty());
    // Consent and refusal have separate keys, and either one settles the question. With only the
    // age stored, the consent page comes next.
    if (store.getInt("canCollectPi") == 1 || store.getInt("dontCollectPI") == 1)
        loadNext();
    else
        showPage(store.getInt("hasChosenAge") == 1 ? &consentCanvas : &ageCanvas);
    // Still in time after loadNext: the next scene is loaded half a second later at the earliest.
    writeFirstLaunch();
}

void sceneLoader::writeFirstLaunch() {
    platform::Store& store = engine().store;
    platform::Store::Group together(store);
    // Guarded by its own key, so a later choice of the player isn't reset at the next launch.
    if (store.getInt(keys::firstCharChosen) == 0) {
        store.set(keys::firstCharChosen, 1);
        store.set(keys::selectedRarity, 0);
        store.set(keys::selectedNumber, keys::dice);
        store.set(keys::selectedRarityPerson, 0);
        store.set(keys::selectedNumberPerson, keys::dice);
    }
    if (store.getInt("freeRubyAmount") == 0) {
        store.set("freeRubyAmount", 1);
        store.set("proRubyAmount", 1);
    }
}

/// One of the three pages, or none: then the logo stands alone.
void sceneLoader::showPage(const LayoutField* page) {
    // Pages are told apart by address, so a null page hides all three.
    ageCanvas.show(page == &ageCanvas);
    consentCanvas.show(page == &consentCanvas);
    controllerPopup.show(page == &controllerPopup);
    bootLogo.show(!page);
    // The tick and the button for consent show together, the one for refusal in their place.
    hasAcceptedButton.show(hasAccepted_);
    okButton.show(hasAccepted_);
    errorButton.show(!hasAccepted_);
}

void sceneLoader::onFrame() {
    const auto* slider = ageSlider->get<platform::Slider>();
    if (!slider || !ageCanvas.isShown()) return;
    ageLabel.write(std::to_string(std::lround(slider->value())));
    // At 0 the age can't be confirmed.
    ageConfirm->get<platform::Selectable>()->interactable = slider->value() > 0;
}

void sceneLoader::confirmButton() {
    platform::Store& store = engine().store;
    const auto* slider = ageSlider->get<platform::Slider>();
    const float age = slider ? slider->value() : 0;
    platform::Store::Group together(store);
    store.set("hasChosenAge", 1);
    store.set("playerAge", static_cast<int>(age));
    // 16 itself leads to the consent page; anyone younger goes on as if consent had been declined.
    if (age >= 16) {
        engine().log.information("person is at least at an age of 16, ask for consent");
        showPage(&consentCanvas);
        return;
    }
    confirmWithoutConsent();
}

void sceneLoader::toggleAccept() {
    hasAccepted_ = !hasAccepted_;
    // Shows the same page again, only to bring the tick and buttons in line.
    showPage(&consentCanvas);
}

void sceneLoader::confirmButton2() {
    engine().store.set("canCollectPi", 1);
    loadNext();
}

void sceneLoader::confirmWithoutConsent() {
    engine().log.information("Dont collect personal information");
    engine().store.set("dontCollectPI", 1);
    loadNext();
}

void sceneLoader::openPrivacyPolicy() {
    if (const auto* shared = find<sharedSettings>("gameSettings")) engine().device.openPage(shared->privacyLink);
}

void sceneLoader::closeApp() {
    engine().device.quit();
}

void sceneLoader::loadNext() {
    const auto* reminder = find<inputReminder>("inputReminder");
    // The exchange stands last, so the hint is used up only when controller input is found. The
    // first such call stops at the popup, the next one passes.
    if (reminder && reminder->lsaInput && !std::exchange(hasShownControllerPopup_, true)) {
        showPage(&controllerPopup);
        return;
    }
    showPage(nullptr);
    // The exchange returns the old value: false once, then true, so repeated calls don't start a
    // second load.
    if (!std::exchange(isLoading_, true)) run(loadingScene());
}

Routine sceneLoader::loadingScene() {
    co_await seconds(0.5f);
    scene().load("splashScene");
}

}  // namespace game
