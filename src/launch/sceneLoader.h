#pragma once

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

/// The way into the game at its start: asks for the player's age and consent where that hasn't happened yet, writes
/// what a first launch needs, and goes on.
class sceneLoader : public Component, public LayoutFields {
public:
    sceneLoader();
    void onStart() override;
    void onFrame() override;

    // --- buttons
    void confirmButton();          ///< the age is set
    void toggleAccept();           ///< the box of the consent
    void confirmButton2();         ///< consent given
    void confirmWithoutConsent();  ///< consent declined
    void openPrivacyPolicy();
    void closeApp();
    void loadNext();  ///< on to the game, after a hint for those who use a controller

private:
    Routine loadingScene();
    void showPage(const LayoutField* page);
    void writeFirstLaunch();

    LayoutField ageCanvas{this, "ageCanvas"};
    LayoutField ageSlider{this, "ageSlider"};  // years
    LayoutField ageLabel{this, "ageLabel"};
    LayoutField ageConfirm{this, "ageConfirm"};  // nobody is 0 years old
    LayoutField consentCanvas{this, "consentCanvas"};
    LayoutField hasAcceptedButton{this, "hasAcceptedButton"};  // the tick in the box
    LayoutField okButton{this, "okButton"};                    // goes on with consent
    LayoutField errorButton{this, "errorButton"};              // goes on without
    LayoutField policyBtn{this, "policyBtn"};                  // shows where there is such a page
    LayoutField controllerPopup{this, "controllerPopup"};
    LayoutField bootLogo{this, "bootLogo"};

    bool hasAccepted_ = false;
    bool hasShownControllerPopup_ = false;
    bool isLoading_ = false;
};

}  // namespace game
