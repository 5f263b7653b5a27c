#include "weapons/bulletScript.h"

#include "managers/dontDestroyV2.h"
#include "managers/networkMainData.h"
#include "platform/physics/physics.h"
#include "services/soundManager.h"
#include "weapons/damageable.h"

namespace game {

namespace {
constexpr float fliesFor = 2;      // s
constexpr int damageToYachts = 5;  // whoever shoots
}  // namespace

void bulletScript::onEnable() {
    if (auto* sounds = find<soundManager>("soundManager"))
        sounds->playClipAtLocation(object().position(), isAlienBullet ? "alienBullet" : "bullet");
    delay(&bulletScript::destroyAfterTime, fliesFor);
}

void bulletScript::onContact(const Contact& contact) {
    SceneObject& struck = contact.otherObject;
    auto* health = struck.get<Damageable>();
    const bool isYacht = struck.hasTag("yacht");
    if (health && (isYacht || byMain || isPlayersVehicle(struck))) {
        health->doDamage(isYacht ? damageToYachts : damage);
        if (auto* sounds = find<soundManager>("soundManager"))
            sounds->playClipAtLocation(object().position(), "bulletImpact");
    }
    const auto* match = onlinePart<networkMainData>(scene());
    const bool isPolice = scene().isMatch && match && !match->isCurrentlyWanted();
    if (struck.hasTag("mainCharacter") && !isPolice) hurtWalker(struck);
    vanish();
}

}  // namespace game
