#include "vehicles/vehicleModel.h"

#include <algorithm>

#include "platform/physics/collider.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/vehiclePhysics.h"
#include "vehicles/vehicleValues.h"

namespace game {

namespace {

/// Of each of four wheels, for a vehicle of this height: it floats deep in the water, and when it has gone down, its
/// roof is under the surface.
float buoyancy(float height) {
    return 0.056f / std::max(height, 1.0f);
}

}  // namespace

void fitModel(SceneObject& vehicle, SceneObject& model) {
    model.setParent(&vehicle, false);
    model.setLocal(vec3(0), platform::noRotation);
    auto* physics = vehicle.get<vehiclePhysics>();
    auto* water = vehicle.get<vehicleEnterWaterBehaviour>();
    if (water) water->wheels.clear(), water->weightFactor.clear();
    const auto* values = model.get<vehicleValues>();
    const float height = values ? values->bodyCentre.y + values->bodySize.y / 2 : 1.5f;
    vec3 middle(0);  // of the wheels
    constexpr const char* tags[] = {"wheelFL", "wheelFR", "wheelRL", "wheelRR"};
    for (size_t i = 0; i < std::size(tags); ++i) {
        SceneObject* place = model.findTagged(tags[i], true);
        if (!place) continue;
        middle += vehicle.toLocal(place->position()) / static_cast<float>(std::size(tags));
        if (physics) {
            SceneObject* tyre = place->findTagged("tyre", true);  // hovercraft and tanks have none to see
            physics->wheels[i].object = tyre ? tyre : place;
            physics->wheels[i].radius = vehicle.toLocal(place->position()).y;  // the model stands on its wheels
        }
        if (water) {
            water->wheels.emplace_back(place);
            water->weightFactor.push_back(buoyancy(height));
        }
    }
    if (physics && physics->centreOfMassMarker)
        physics->centreOfMassMarker->setLocalPosition(middle + vec3(0, physics->centreOfMassHeight, 0));
    if (!values) return;
    for (const auto& part : vehicle.components()) {
        auto* box = dynamic_cast<platform::BoxCollider*>(part.get());
        if (!box) continue;
        if (&box->object() != &vehicle) continue;
        if (box->role() == platform::Collider::Role::fender) {
            // Alike for a low car and a bus, so that they meet face to face; about as far below the weight as above it,
            // so that a blow pushes and does not tip.
            constexpr float foot = -0.6f, top = 1.5f;
            box->setSize({values->bodySize.x, top - foot, values->bodySize.z});
            box->setCentre({values->bodyCentre.x, (foot + top) / 2, values->bodyCentre.z});
        } else {
            // A little smaller than what the model's own collider fills, which is what rays shall meet.
            box->setSize(values->bodySize - vec3(0.1f));
            box->setCentre(values->bodyCentre);
        }
    }
}

}  // namespace game
