#pragma once

#include "core/layoutFields.h"

namespace game {

class gameGUI;

/// What draws the eye to whatever is ready to be taken, beside the `gameGUI`: numbers on the buttons of the main
/// screen, buttons that blink, and one that grows.
class menuSignals : public Component, public LayoutFields {
public:
    static int newItems(Engine& engine);  ///< of the collection, which the player hasn't looked at

    void countNewItems();
    void countRewards(int waiting);  ///< of the quests, after each that is taken
    void shrinkButtons();            ///< keys are in use

    void onStart() override;
    void onFrame() override;

private:
    void showMainScreen(bool isWaiting);
    void callInWords(bool isWaiting);
    void showEndOfRun();
    void fadeTitle();
    void nameDevices();

    Ref<gameGUI> gui_;
    int newItems_ = 0, rewards_ = 0;
    bool areRewardsNews_ = false, haveCoinsCalled_ = false;
    float titleAlpha_ = 1, age_ = 0;  // 0..1, s

    LayoutField gameName1{this, "gameName1"};  // the title, which makes way for the next one
    LayoutField gameName2{this, "gameName2"};
    LayoutField LenR{this, "LenR"};        // "tap to start", and the same for a mouse
    LayoutField tutMain{this, "tutMain"};  // the lesson
    LayoutField mouseBrakes{this, "mouseBrakes"};
    LayoutField otherHands{this, "otherHands"};  // that one can also play by keys, and the same for a gamepad

    LayoutField btnQuests{this, "btnQuests"};
    LayoutField notyObj{this, "notyObj"};
    LayoutField winFromMainBtn{this, "winFromMainBtn"};
    LayoutField winFromMainBtnNoty{this, "winFromMainBtnNoty"};
    LayoutField characterSelectBtn{this, "characterSelectBtn"};
    LayoutField newItemsNoty{this, "newItemsNoty"};
    LayoutField competitionBtn{this, "competitionBtn"};

    LayoutField restartBtn{this, "restartBtn"};  // the end of a run
    LayoutField btnVideoAd{this, "btnVideoAd"};
    LayoutField btnWinCharacter{this, "btnWinCharacter"};
    LayoutField btnCompRew{this, "btnCompRew"};
};

}  // namespace game
