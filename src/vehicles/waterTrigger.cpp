/*
 * Passes the fall into water on to whatever fell, in the one game that owns it, so that each other
 * player's copy does not sink it again.
 */
#include "vehicles/waterTrigger.h"

#include "people/person.h"
#include "platform/network/networkView.h"
#include "platform/physics/collider.h"
#include "services/sounds.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "weapons/rockScript.h"
#include "world/building/itemDrijver.h"

namespace game {

void waterTrigger::onTrigger(platform::Collider& other) {
    SceneObject& fallen = other.bodyObject();
    if (!platform::isMine(fallen)) return;  // the game of whoever drives it sinks it
    // A vehicle already marked as in the water makes no second splash.
    if (auto* vehicle = fallen.get<vehicleEnterWaterBehaviour>(); vehicle && !vehicle->isInWater) {
        vehicle->enteredWater();
        // Kept because the bubbles sound two seconds later, when the vehicle may have moved on or
        // be gone.
        bubbleLocation_ = fallen.position();
        playSoundAt(scene(), bubbleLocation_, "vehWater");
        delay(&waterTrigger::bubbels, 2);
    }
    if (auto* swimmer = fallen.get<person>()) swimmer->triggerWater();
    if (auto* item = fallen.get<itemDrijver>()) item->triggerWater();
    if (auto* rock = fallen.get<rockScript>()) rock->enterWater();
    fallen.call("triggerWater");  // whatever else minds
}

void waterTrigger::bubbels() {
    playSoundAt(scene(), bubbleLocation_, "bubbels");
}

}  // namespace game
