#include "content/vehicles/vehicleModels.h"

#include <algorithm>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <map>

#include "content/models/palette.h"
#include "content/vehicles/vehicleRow.h"
#include "core/keys.h"
#include "core/layers.h"
#include "platform/physics/collider.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "platform/resources.h"
#include "vehicles/vehicleValues.h"

namespace content {

namespace {

platform::Colour darkened(platform::Colour colour) {
    auto less = [](uint8_t channel) { return static_cast<uint8_t>(channel > 30 ? channel - 30 : 0); };
    return {less(colour.red), less(colour.green), less(colour.blue), 255};
}

/// What of a model other things bump into: all but wheels, riders and what must first be won.
struct Solid {
    std::vector<platform::vec3> corners;
    platform::Bounds box{platform::vec3(1e9f), platform::vec3(-1e9f)};
};

Solid solidOf(const platform::Model& model) {
    using namespace platform;
    constexpr float clearance = 0.3f;  // below this the wheels carry it
    std::vector<mat4> poses;
    std::vector<bool> counts;
    std::vector<vec3> points;
    for (const ModelPart& part : model.parts) {
        const bool isRoot = part.parent < 0;
        const mat4 pose = glm::translate(mat4(1), part.position) * glm::mat4_cast(part.rotation);
        poses.push_back(isRoot ? pose : poses[part.parent] * pose);
        const bool isLoose = part.tag.starts_with("wheel") || part.tag.starts_with("update") || part.tag == "Helm";
        counts.push_back((isRoot || counts[part.parent]) && !isLoose);
        if (!counts.back() || !part.mesh) continue;
        for (const MeshVertex& vertex : part.mesh->vertices) {
            vec3 point(poses.back() * vec4(vertex.position, 1));
            point.y = std::max(point.y, clearance);
            points.push_back(point);
        }
    }
    Solid solid;
    for (const vec3& point : points) {
        solid.box.min = glm::min(solid.box.min, point);
        solid.box.max = glm::max(solid.box.max, point);
    }
    // The outermost point in each of 26 directions is all that a bump can tell.
    for (int direction = 0; direction < 27 && !points.empty(); ++direction) {
        const vec3 way(direction % 3 - 1, direction / 3 % 3 - 1, direction / 9 - 1);
        if (way == vec3(0)) continue;
        solid.corners.push_back(*std::max_element(points.begin(), points.end(), [&](const vec3& a, const vec3& b) {
            return glm::dot(a, way) < glm::dot(b, way);
        }));
    }
    return solid;
}

/// The time machine leaves burning tracks and a flash.
void addFire(platform::SceneObject& part) {
    auto& fire = part.add<platform::ParticleSystem>();
    const bool isFlash = part.hasTag("biggyExplosion");
    fire.playOnEnable = false;
    fire.glows = true;
    fire.looping = !isFlash;
    fire.rate = isFlash ? 0 : 45;
    fire.burst = isFlash ? 60 : 0;
    fire.lifetime = {0.4f, isFlash ? 0.8f : 1.6f};
    fire.speed = isFlash ? platform::Spread(4, 12) : platform::Spread(0.2f, 0.8f);
    fire.spread = 180;
    fire.size = {0.15f, isFlash ? 0.7f : 0.4f};
    fire.gravity = -1;
    fire.colourA = {platform::vec4(1, 0.85f, 0.4f, 1), platform::vec4(0.95f, 0.3f, 0.05f, 1)};
    fire.colourB = {platform::vec4(0.6f, 0.85f, 1, 1), platform::vec4(1, 0.5f, 0.1f, 1)};
}

void addBody(platform::SceneObject& root, const Solid& solid, int rarity, int number) {
    platform::SceneObject& body = root.scene().makeTagged("vehicleCollider", &root);
    body.add<platform::HullCollider>(solid.corners);
    auto& values = root.add<game::vehicleValues>();
    values.isMystery = rarity == game::keys::mystery;
    values.mysteryID = values.isMystery ? number : 0;
    values.bodySize = solid.box.size() * platform::vec3(1, 0.6f, 1);
    values.bodyCentre = solid.box.centre() - platform::vec3(0, 0.2f * solid.box.size().y, 0);
}

struct Drawn {
    platform::Model model;
    Solid solid;
};

/// Drawing is slow, and a vehicle's shape never changes.
const Drawn& drawn(int rarity, int number) {
    static std::map<std::pair<int, int>, Drawn> vehicles;
    auto [entry, isNew] = vehicles.try_emplace({rarity, number});
    if (isNew) {
        entry->second.model = vehicleRows(rarity).at(number).draw();
        entry->second.solid = solidOf(entry->second.model);
    }
    return entry->second;
}

}  // namespace

const platform::Model& vehicleModel(int rarity, int number) {
    return drawn(rarity, number).model;
}

void addVehicleModels(platform::Resources& resources) {
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (size_t number = 0; number < vehicleRows(rarity).size(); ++number) {
            const platform::Colour colour = paintColours()[vehicleRows(rarity)[number].stats.paint];
            auto material = platform::makeMaterial(makePalette({{paint, colour}, {paintDark, darkened(colour)}}));
            std::string path = "vehicles/" + std::string(game::keys::rarityLowerWord[rarity]);
            resources.add(path + std::to_string(number + 1), [=](platform::SceneObject& root) {
                const Drawn& vehicle = drawn(rarity, static_cast<int>(number));
                platform::showModel(root, vehicle.model, material);
                addBody(root, vehicle.solid, rarity, static_cast<int>(number));
                root.each([](platform::SceneObject& part) {
                    if (part.hasTag("trail") || part.hasTag("biggyExplosion")) addFire(part);
                    if (part.tag().starts_with("update")) part.setLayer(game::ignore);  // until it is won
                });
                if (auto* rider = root.findTagged("Helm")) rider->setActive(false);  // until somebody drives
            });
        }
}

}  // namespace content
