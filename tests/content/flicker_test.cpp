#include <array>
#include <glm/gtc/quaternion.hpp>
#include <map>
#include <set>

#include "core/layers.h"
#include "platform/render/meshRenderer.h"
#include "worldFixture.h"

using namespace platform;

namespace {

/// Two colours in one plane show as dots, which crawl when the view moves. Draws what stands within `reach` of a place
/// as the game sees it, and names what has such dots.
std::string dottedAt(const vec3& place, float reach, const std::vector<MeshRenderer*>& shown) {
    constexpr int half = 150, many = 60;  // pixels; pieces of land overlap by a hair, which makes a few
    struct Pixel {
        float depth = 1e9f;
        vec3 normal{0};
        Colour colour;
        const SceneObject* dotted = nullptr;
    };
    std::vector<Pixel> picture(4 * half * half);
    const float scale = half / reach, equal = 0.001f * scale;
    const quat toEye = glm::inverse(rotationOf(50, -44));
    for (const MeshRenderer* renderer : shown) {
        const SceneObject& object = renderer->object();
        if (!renderer->mesh || !renderer->look().texture || object.layer() != game::defaultLayer) continue;
        if (glm::distance(object.position(), place) > 2 * reach) continue;
        const auto& [vertices, indices] = std::tie(renderer->mesh->vertices, renderer->mesh->indices);
        for (size_t i = 0; i < indices.size(); i += 3) {
            vec3 p[3];
            for (size_t k = 0; k < 3; ++k)
                p[k] = toEye * (object.toWorld(vertices[indices[i + k]].position) - place) * scale;
            const vec3 b = p[1] - p[0], c = p[2] - p[0], normal = glm::normalize(glm::cross(b, c));
            const glm::mat2 toShares = glm::inverse(glm::mat2(vec2(b), vec2(c)));
            const Colour colour = renderer->look().texture->image().at(vertices[indices[i]].slot, 0);
            const vec3 low = glm::max(glm::ceil(glm::min(p[0], glm::min(p[1], p[2]))), vec3(-half));
            const vec3 high = glm::min(glm::max(p[0], glm::max(p[1], p[2])), vec3(half - 1));
            for (float y = low.y; y <= high.y; ++y)
                for (float x = low.x; x <= high.x; ++x) {
                    const vec2 share = toShares * (vec2(x, y) - vec2(p[0]));
                    if (!(share.x >= 0 && share.y >= 0 && share.x + share.y <= 1)) continue;
                    const float depth = p[0].z + share.x * b.z + share.y * c.z;
                    Pixel& pixel = picture[static_cast<size_t>((y + half) * 2 * half + x + half)];
                    const bool isInPlane = glm::distance(normal, pixel.normal) < 0.001f;
                    if (depth < pixel.depth - equal)
                        pixel = {depth, normal, colour};
                    else if (depth < pixel.depth + equal && isInPlane && colour != pixel.colour)
                        pixel.dotted = &object;
                }
        }
    }
    std::map<std::string, int> dots;
    std::string names;
    for (const Pixel& pixel : picture)
        if (pixel.dotted && ++dots[pixel.dotted->name] == many) names += pixel.dotted->name + " ";
    return names;
}

using Flicker = WorldTest;

TEST_F(Flicker, IsSeenOnNoVehicle) {
    for (const char* folder : {"vehicles", "building modules/level1/traffic"})
        for (Template recipe : engine.resources.loadAll(folder))
            for (float yaw : {0.0f, 180.0f}) {
                SceneObject* vehicle = scene().spawn(recipe, vec3(0), yawRotation(yaw));
                EXPECT_EQ(dottedAt(vec3(0, 1, 0), 4, vehicle->allInChildren<MeshRenderer>()), "") << recipe->path;
                vehicle->destroy();
            }
}

TEST_F(Flicker, IsSeenNowhereInTheWorld) {
    loadWorld(31);
    std::set<std::array<int, 4>> known;  // one place of each kind
    for (int i = 0; i < world->gridSizeX; ++i)
        for (int j = 0; j < world->gridSizeY; ++j) {
            const bool isRoad = world->wegMatrix(i, j), isRiver = world->riverMatrix(i, j);
            if (!known.insert({world->region(i, j), isRoad, isRiver, world->railwayMatrix(i, j)}).second) continue;
            const vec3 place(i * game::cellSize, 0, j * game::cellSize);
            car().setPosition(place);
            frames(10);
            EXPECT_EQ(dottedAt(place, 12, engine.stage.meshes), "") << "at " << i << ", " << j;
        }
}

}  // namespace
