#pragma once

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

/// The way from the main screen into the online mode and back. It stands beside the gameGUI, which passes on what
/// concerns it.
class onlineEntry : public Component, public LayoutFields {
public:
    void openBR();  ///< the lobby opens over the main screen
    void closeBR();
    bool isOpen() const;

    void enableMPInvoked();  ///< shows or hides the online button, as the service now says
    void setRankImg(int mpRank);
    void startMPRoutine();  ///< fades the main screen out when a match begins

    void onStart() override;

private:
    void showMainScreen(bool isShown);
    void switchMusic(bool isOn);
    void placeQuestButton(bool isOpen);

    LayoutField brButton{this, "brButton"};
    LayoutField brButtonImage{this, "brButtonImage"};  // the player's rank on it
    LayoutField btnQuests{this, "btnQuests"};          // its neighbours for keys
    LayoutField settingsBtn{this, "settingsBtn"};
    LayoutField menu{this, "menu"};
    LayoutField hud{this, "hud"};
    LayoutField cover{this, "mainCanvas"};
    LayoutField matchLoads{this, "matchLoads"};  // a word on the cover
};

}  // namespace game
