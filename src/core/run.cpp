/*
 * Answers from the run's fields whom the player controls and which colliders belong to him.
 */
#include "core/run.h"

#include "platform/physics/collider.h"

namespace game {

SceneObject* Run::controlled() const {
    return isInVehicle() ? carPlayer : playerCharacter;
}

bool Run::isFlying() const {
    const SceneObject* object = controlled();
    return object && (object->hasTag("helicopter") || object->hasTag("plane"));
}

bool Run::isPlayer(const Collider& collider) const {
    const SceneObject& object = collider.object();
    if (&object == carPlayer || &object == playerCharacter) return true;
    // Parts count through their root, the vehicle; one tagged "selectCollider" doesn't.
    return &collider.object().root() == carPlayer && !object.hasTag("selectCollider");
}

}  // namespace game
