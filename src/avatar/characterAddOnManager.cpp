/*
 * Fastens add-ons to tagged parts of a character's body and runs the jetpack from there. A shot
 * needs ammo, a worn jetpack and a mainCharacter in the scene; it starts the flight, empties the
 * ammo and sets a timer that ends the flight. The gloves need no shot: once worn, they act through
 * their own boxTrigger.
 */
#include "avatar/characterAddOnManager.h"

#include "avatar/boxTrigger.h"
#include "avatar/characterInput.h"

namespace game {

/// On a part of his body, which carries it along.
bool characterAddOnManager::wear(SceneObject* addOn, SceneObject* character, std::string_view place) {
    SceneObject* part = character ? character->findTagged(place, true) : nullptr;
    if (!part || !addOn) return false;
    addOn->setParent(part, false);
    addOn->setLocal(vec3(0), platform::noRotation);
    addOn->setActive(true);
    return true;
}

characterInput* characterAddOnManager::wearer() const {
    return scene().find<characterInput>("mainCharacter");
}

// --- jetpack

void characterAddOnManager::setupAddOnJetPack(SceneObject* character) {
    // Becomes false when no part is tagged rug, and isMounted then holds back each shot.
    jetpackActivated = wear(jetpackAddOn, character, "rug");
    disableEmission();
    ammoFilled();
}

bool characterAddOnManager::isMounted() const {
    return jetpackActivated && wearer();
}

bool characterAddOnManager::canShoot() const {
    return wearer() && hasAmmo(engine().clock);
}

void characterAddOnManager::shoot() {
    if (!canShoot() || !isMounted()) return;
    wearer()->useJetpack();
    zeroAmmo(engine().clock);
    constexpr float fliesFor = 4;  // s
    // A timer left from an earlier flight would cut this one short.
    cancelDelayed(&characterAddOnManager::disableJetPack);
    delay(&characterAddOnManager::disableJetPack, fliesFor);
}

void characterAddOnManager::disableJetPack() {
    if (characterInput* character = wearer()) character->endJetPack();
}

void characterAddOnManager::disableEmission() {
    if (jetPackParticles) jetPackParticles->setActive(false);
}

/// It burns as long as he flies, however that ends.
void characterAddOnManager::onFrame() {
    if (!jetpackActivated || !jetPackParticles) return;
    const characterInput* character = wearer();
    // Read anew each frame, because characterInput also clears hasJetPack by itself when it is
    // disabled.
    jetPackParticles->setActive(character && character->hasJetPack);
}

// --- boxing gloves

void characterAddOnManager::setupAddOnBoxing(SceneObject* character) {
    auto* boxer = character ? character->get<characterInput>() : nullptr;
    if (!boxer || !wear(boxingAddOnL, character, "handL") || !wear(boxingAddOnR, character, "handR")) return;
    boxer->canBox = true;
    // boxTrigger multiplies this into its push, so gloves left at 0 would knock down without any.
    for (SceneObject* glove : {boxingAddOnL.get(), boxingAddOnR.get()})
        glove->getInChildren<boxTrigger>(true)->boxForce = boxingForce;
}

}  // namespace game
