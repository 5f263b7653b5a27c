/*
 * Chooses what the helicopter's rockets aim at: prey that touches the mark becomes `currentTarget`
 * if none is held. It stays so until heliShootTargetter, which shares the field, clears it.
 */
#include "vehicles/air/targetMarkTrigger.h"

#include "core/match.h"
#include "core/onlinePart.h"
#include "platform/network/networkView.h"
#include "platform/physics/collider.h"
#include "vehicles/healthManager.h"

namespace game {

void targetMarkTrigger::onTrigger(Collider& other) {
    SceneObject& touched = other.bodyObject();
    // The comparison with the root keeps the aircraft from locking itself.
    if (!currentTarget && &touched != &object().root() && isPrey(touched)) currentTarget = touched;
}

/// Police, while there is something left of them; online, whoever is on the other side.
bool targetMarkTrigger::isPrey(SceneObject& vehicle) const {
    if (!scene().isMatch) {
        const auto* health = vehicle.get<healthManager>();
        // Health of 0.5 already counts as wrecked.
        return (vehicle.hasTag("copParent") || vehicle.hasTag("helicopter")) && health && !health->isInvinsible &&
               health->currentHealth >= 1;
    }
    if (!vehicle.hasTag("mainCar") && !vehicle.hasTag("helicopter") && !vehicle.hasTag("mainCharacter")) return false;
    const auto* match = onlinePart<Match>(scene());
    const auto ownerOf = [](const SceneObject& one) {
        const auto* view = one.get<platform::NetworkView>();
        return view ? view->owner() : nullptr;
    };
    const platform::RoomPlayer *his = ownerOf(vehicle), *own = ownerOf(object().root());
    // Prey are only those whose wanted state differs from one's own; two wanted players cannot
    // lock each other. Without a match or either owner, nothing is locked.
    return match && his && own &&
           match->isPlayerCurrentlyWanted(his->userID) != match->isPlayerCurrentlyWanted(own->userID);
}

}  // namespace game
