/*
 * Drives a body by the input axes and, when it touches an edge trigger, sets it down near the
 * opposite edge. `onCreate` takes over the map size that this jump needs; without a
 * `levelGenerator` the `gridSize` already set remains.
 */
#include "older/vehicleManager.h"

#include "platform/physics/rigidBody.h"
#include "world/Grid.h"

namespace game {

void vehicleManager::onCreate() {
    if (levelGenerator) gridSize = levelGenerator->gridSizeY;
}

void vehicleManager::onPhysicsStep() {
    const auto& input = engine().input;
    if (auto* body = get<platform::RigidBody>())
        body->setVelocity({input.axis("Horizontal") * speed, 0, input.axis("Vertical") * speed});
}

void vehicleManager::onTrigger(Collider& other) {
    constexpr float margin = 90;  // units from the edge, beyond the zone that notices it
    // A cell measures 8 units: with 100 cells, `far` is 800 - 90 = 710.
    const float far = static_cast<float>(gridSize) * 8 - margin;
    vec3 place = object().position();
    const std::string& edge = other.object().tag();
    if (edge == "Boundary")
        place.x = far;
    else if (edge == "Boundary2")
        place.z = far;
    else if (edge == "Boundary3")
        place.z = margin;
    else if (edge == "Boundary4")
        place.x = margin;
    else
        return;
    object().setPosition(place);
}

}  // namespace game
