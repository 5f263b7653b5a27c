#pragma once

#include "avatar/dressedCharacter.h"
#include "people/characterTable.h"

namespace game {

class characterInput;

/// Makes the player's character the one that was selected: its figure, stats and skin. It does so when it is created,
/// and then switches the character off, since a run begins in the car. Its presence marks the player's character.
class setupPerson : public Component {
public:
    bool byPrefs = true;        ///< the character that the player selected; else the three below, set beforehand
    int raritySet = 0;          ///< of the character that was built
    int numberSet = 0;          ///< of the character that was built, within its rarity
    int skinIDSet = 0;          ///< skin of the character that was built
    float publicMaxHealth = 0;  ///< hearts of the character
    int royaleHealth = 1;       ///< hearts of another player's character, as last told

    const CharacterStats& stats() const;   ///< of the character that was built
    void setCopSpeed(bool isCop);          ///< online: police run faster
    void setWantedTexture(bool isWanted);  ///< online: his own clothes while he is wanted, else a uniform
    /// On an open vehicle one sees who drives it: another figure of him takes the place of whoever sat there.
    void sitIn(SceneObject& vehicle);

    void onCreate() override;

private:
    void pickCharacter();
    void applyStats(characterInput& walker);

    Ref<SceneObject> figure_;
    float baseSpeed_ = 0;  // units/s
    bool asPolice_ = false;
};

}  // namespace game
