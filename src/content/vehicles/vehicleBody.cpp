/*
 * Reduces a vehicle model to a few hull corners and a bounding box, then fits them to a scene
 * object. bodyOf places each part in vehicle space, gathers the vertices of the fixed parts and
 * keeps the extremes. addBody turns that result into a child collider and into the measures held
 * by vehicleValues. bodyOf reads nothing but the model, so one result can serve many copies of a
 * vehicle.
 */
#include "content/vehicles/vehicleBody.h"

#include <algorithm>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "platform/physics/collider.h"
#include "platform/scene/scene.h"
#include "vehicles/vehicleValues.h"

namespace content {

VehicleBody bodyOf(const platform::Model& model) {
    using namespace platform;
    constexpr float clearance = 0.3f;  // below this the wheels carry it
    constexpr std::string_view loose[] = {"Helm", "turret", "gunPivot", "rotor", "tailRotor", "propeller", "rope"};
    std::vector<mat4> poses;
    std::vector<bool> counts;
    std::vector<vec3> points;
    for (const ModelPart& part : model.parts) {
        const bool isRoot = part.parent < 0;
        const mat4 pose = glm::translate(mat4(1), part.position) * glm::mat4_cast(part.rotation);
        // A parent must stand before its children in `parts`, since its pose and its count are
        // looked up here by index.
        poses.push_back(isRoot ? pose : poses[part.parent] * pose);
        const bool isLoose = part.tag.starts_with("wheel") || part.tag.starts_with("update") ||
                             std::ranges::count(loose, std::string_view(part.tag)) > 0;
        // Looseness is inherited: whatever hangs on a turret or a wheel is left out with it, even
        // if its own tag is harmless.
        counts.push_back((isRoot || counts[part.parent]) && !isLoose);
        if (!counts.back() || !part.mesh) continue;
        for (const MeshVertex& vertex : part.mesh->vertices) {
            vec3 point(poses.back() * vec4(vertex.position, 1));
            point.y = std::max(point.y, clearance);
            points.push_back(point);
        }
    }
    VehicleBody body;
    for (const vec3& point : points) {
        body.box.min = glm::min(body.box.min, point);
        body.box.max = glm::max(body.box.max, point);
    }
    // The outermost point in each of 26 directions is all that a bump can tell.
    for (int direction = 0; direction < 27 && !points.empty(); ++direction) {
        // Reads the number as three base-3 digits: 0 gives (-1, -1, -1), 26 gives (1, 1, 1), and
        // 13 gives the zero vector, which is no direction and is skipped.
        const vec3 way(direction % 3 - 1, direction / 3 % 3 - 1, direction / 9 - 1);
        if (way == vec3(0)) continue;
        // One point may win several directions and is then stored more than once.
        body.corners.push_back(*std::max_element(points.begin(), points.end(), [&](const vec3& a, const vec3& b) {
            return glm::dot(a, way) < glm::dot(b, way);
        }));
    }
    return body;
}

namespace {

/// The online lobby looks down at a vehicle's front and side, and has little room above it.
float scaleInLobby(const VehicleBody& body) {
    constexpr platform::vec3 up(0.27f, 0.91f, -0.3f);  // of the picture, seen from the vehicle
    constexpr float room = 2.1f;                       // units
    // Starting from `room` keeps the scale at 1 or below: a height of 3 gives 0.7, a height of 1
    // still gives 1.
    float height = room;
    for (const platform::vec3& corner : body.corners) height = std::max(height, glm::dot(corner, up));
    return room / height;
}

}  // namespace

game::vehicleValues& addBody(platform::SceneObject& model, const VehicleBody& body) {
    platform::SceneObject& solid = model.scene().makeTagged("vehicleCollider", &model);
    solid.add<platform::HullCollider>(body.corners);
    auto& values = model.add<game::vehicleValues>();
    // Cuts the top 40% off the box and keeps its underside: from 0.3 to 2.3 high, the size becomes
    // 1.2 and the centre 0.9, so it spans 0.3 to 1.5.
    values.bodySize = body.box.size() * platform::vec3(1, 0.6f, 1);
    values.bodyCentre = body.box.centre() - platform::vec3(0, 0.2f * body.box.size().y, 0);
    values.mpMenuScale = scaleInLobby(body);
    return values;
}

}  // namespace content
