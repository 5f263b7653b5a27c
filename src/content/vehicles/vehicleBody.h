#pragma once

#include <vector>

#include "platform/render/model.h"

namespace platform {
class SceneObject;
}
namespace game {
class vehicleValues;
}

namespace content {

/// What of a vehicle's model other things bump into: all but what turns, hangs loose or must first be won.
struct VehicleBody {
    std::vector<platform::vec3> corners;
    platform::Bounds box{platform::vec3(1e9f), platform::vec3(-1e9f)};
};

VehicleBody bodyOf(const platform::Model& model);

/// Gives the model its body, on a part tagged "vehicleCollider", and its measures.
game::vehicleValues& addBody(platform::SceneObject& model, const VehicleBody& body);

}  // namespace content
