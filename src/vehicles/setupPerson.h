#pragma once

#include "core/game.h"

namespace game {

/// Makes the player's character the one that was selected: its model, stats and skin. Its presence marks the player's
/// character. Rarity and number as in setupVehicle.
class setupPerson : public Component {
public:
    bool byPrefs = true;        ///< the character that the player selected; else the three below, set beforehand
    int raritySet = 0;          ///< of the character that was built
    int numberSet = 0;          ///< of the character that was built, within its rarity
    int skinIDSet = 0;          ///< skin of the character that was built
    float publicMaxHealth = 0;  ///< hearts of the character
    int royaleHealth = 10;      ///< hearts of another player's character, as last told

    void setupCharacter();                 ///< runs once
    void resetPelvisChildren();            ///< puts the limbs back after a fall
    void setCopSpeed(bool isCop);          ///< online: police run faster
    void setWantedTexture(bool isWanted);  ///< online: the skin of a wanted player, or of police
};

}  // namespace game
