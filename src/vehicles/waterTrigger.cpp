#include "vehicles/waterTrigger.h"

#include "avatar/characterInput.h"
#include "platform/physics/collider.h"
#include "police/copCharacterInput.h"
#include "services/soundManager.h"
#include "traffic/peasantInput.h"
#include "vehicles/itemDrijver.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"

namespace game {

void waterTrigger::onTrigger(platform::Collider& other) {
    SceneObject& fallen = other.bodyObject();
    if (auto* vehicle = fallen.get<vehicleEnterWaterBehaviour>(); vehicle && !vehicle->isInWater) {
        vehicle->enteredWater();
        bubbleLocation = fallen.position();
        if (auto* sounds = find<soundManager>("soundManager")) sounds->playClipAtLocation(bubbleLocation, "vehWater");
        delay(&waterTrigger::bubbels, 2);
    }
    if (auto* player = fallen.get<characterInput>()) player->triggerWater();
    if (auto* officer = fallen.get<copCharacterInput>()) officer->triggerWater();
    if (auto* peasant = fallen.get<peasantInput>()) peasant->triggerWater();
    if (auto* item = fallen.get<itemDrijver>()) item->triggerWater();
}

void waterTrigger::bubbels() {
    if (auto* sounds = find<soundManager>("soundManager")) sounds->playClipAtLocation(bubbleLocation, "bubbels");
}

}  // namespace game
