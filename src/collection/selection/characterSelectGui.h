#pragma once

#include "core/layoutFields.h"

namespace game {

class modelList;
class selectionHalf;

/// The selection screen (tag "characterSelectGui"): vehicles on the left, characters on the right. When both are
/// chosen, they are stored and the game goes on with them.
class characterSelectGui : public Component, public LayoutFields {
public:
    characterSelectGui();

    Ref<selectionHalf> vehicles, characters;  ///< scene values

    void goBack();         ///< closes a workshop, or leaves everything as it was
    bool closeWorkshop();  ///< false: none is open

    // --- for trials: no key leads there. The screen begins anew with what they have stored
    void unlockAll();           ///< all vehicles
    void unlockAllPersons();    ///< all characters
    void deleteAll();           ///< no vehicles
    void deleteAllPersons();    ///< no characters
    void giveUpgrades();        ///< many cards
    void giveUpgradesRandom();  ///< a few of each rarity but the first

    LayoutField returnButton{this, "returnButton"};

    void onStart() override;
    void onFrame() override;

private:
    void checkDoublePlay();
    void leave();
    Routine startScene();
    void storeForAll(const modelList& list, int isOwned);
    void begin();

    bool isLeaving_ = false;

    LayoutField divider{this, "divider"};        // between the halves
    LayoutField canvasLoad{this, "canvasLoad"};  // hides the change of scenes
};

}  // namespace game
