#pragma once

#include "core/game.h"
#include "weapons/keyWeapon.h"

namespace game {

class characterInput;

/// What power-ups let the player's character wear: a jetpack or boxing gloves.
class characterAddOnManager : public Component, public keyWeapon {
public:
    float boxingForce = 0;  ///< of a punch
    bool jetpackActivated = false;

    // --- scene values
    Ref<SceneObject> jetpackAddOn, boxingAddOnL, boxingAddOnR;
    Ref<SceneObject> jetPackParticles;  ///< its flames with their sound, burning while switched on

    void setupAddOnJetPack(SceneObject* character);
    void setupAddOnBoxing(SceneObject* character);
    void disableEmission();  ///< the jetpack's flame goes out

    bool isMounted() const override;  ///< he is on foot and wears it
    bool canShoot() const override;
    void shoot() override;  ///< takes off, when loaded
    std::string_view icon() const override { return "icon.item.jetpack"; }

    void onFrame() override;

private:
    characterInput* wearer() const;
    bool wear(SceneObject* addOn, SceneObject* character, std::string_view place);
    void disableJetPack();
};

}  // namespace game
