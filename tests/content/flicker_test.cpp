/*
 * Renders vehicles and pieces of the world into a small picture in memory and reports objects
 * whose colour competes with another one in the same plane. DottedPicture turns triangles into its
 * view, fills them pixel by pixel and keeps the nearest surface with a mark for such conflicts.
 * dottedAt() feeds it a list of renderers and returns the names of the objects with many marked
 * pixels, so an empty string is the result the tests want. One test goes through the vehicle
 * templates, the other through one cell for each combination of ground features.
 */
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
/// as the game sees it, and finds such dots.
class DottedPicture {
public:
    DottedPicture(const vec3& place, float reach) : place_(place), reach_(reach) {}

    void draw(const MeshRenderer& renderer) {
        const SceneObject& object = renderer.object();
        if (!renderer.mesh || !renderer.look().texture || object.layer() != game::defaultLayer) return;
        // Measured from the origin of the object, not from its outline, so something large is
        // skipped if its origin is further away than this.
        if (glm::distance(object.position(), place_) > 2 * reach_) return;
        const auto& [vertices, indices] = std::tie(renderer.mesh->vertices, renderer.mesh->indices);
        for (size_t i = 0; i < indices.size(); i += 3) {
            std::array<vec3, 3> corners;
            for (size_t k = 0; k < 3; ++k)
                corners[k] = toEye_ * (object.toWorld(vertices[indices[i + k]].position) - place_) * scale_;
            // The whole triangle gets the colour of its first corner.
            draw(corners, renderer.look().texture->image().at(vertices[indices[i]].slot, 0), object);
        }
    }

    /// The names of what has so many dots that one sees them.
    std::string dotted() const {
        constexpr int many = 60;  // pixels; pieces of land overlap by a hair, which makes a few
        std::map<std::string, int> dots;
        std::string names;
        // Comparing with == adds a name just once, when the count reaches the limit. Objects of
        // the same name share one count.
        for (const Pixel& pixel : pixels_)
            if (pixel.dotted && ++dots[pixel.dotted->name] == many) names += pixel.dotted->name + " ";
        return names;
    }

private:
    static constexpr int half = 150;  // pixels from the middle to an edge
    // The defaults let the first surface win: 1e9 is further than what is drawn, and a zero normal
    // is in no plane with a real one.
    struct Pixel {
        float depth = 1e9f;
        vec3 normal{0};
        Colour colour;
        const SceneObject* dotted = nullptr;
    };

    void draw(const std::array<vec3, 3>& corners, Colour colour, const SceneObject& object) {
        const auto& [p, q, r] = corners;
        const vec3 b = q - p, c = r - p, normal = glm::normalize(glm::cross(b, c));
        // Turns an offset in the picture into shares of the edges b and c. A point is inside if
        // both shares are at least 0 and their sum is at most 1.
        const glm::mat2 toShares = glm::inverse(glm::mat2(vec2(b), vec2(c)));
        // Only whole pixels within the picture are visited: a triangle from -3.4 to 2.6 is scanned
        // from -3 to 2.
        const vec3 low = glm::max(glm::ceil(glm::min(p, glm::min(q, r))), vec3(-half));
        const vec3 high = glm::min(glm::max(p, glm::max(q, r)), vec3(half - 1));
        for (float y = low.y; y <= high.y; ++y)
            for (float x = low.x; x <= high.x; ++x) {
                const vec2 share = toShares * (vec2(x, y) - vec2(p));
                // Written as a negation so that NaN is skipped too, which a triangle seen edge-on
                // can produce.
                if (!(share.x >= 0 && share.y >= 0 && share.x + share.y <= 1)) continue;
                // With half = 150, the pixel (-150, -150) has index 0 and (149, 149) has 89999,
                // the last of the 90000.
                Pixel& pixel = pixels_[static_cast<size_t>((y + half) * 2 * half + x + half)];
                put(pixel, {p.z + share.x * b.z + share.y * c.z, normal, colour}, object);
            }
    }

    // A nearer surface replaces the whole pixel, and with it an earlier mark, so conflicts behind
    // something else don't count. The tolerance is a thousandth of a world unit, scaled like the
    // depths. The mark goes to the object drawn later.
    void put(Pixel& pixel, const Pixel& next, const SceneObject& object) const {
        const float equal = 0.001f * scale_;
        const bool isInPlane = glm::distance(next.normal, pixel.normal) < 0.001f;
        if (next.depth < pixel.depth - equal)
            pixel = next;
        else if (next.depth < pixel.depth + equal && isInPlane && next.colour != pixel.colour)
            pixel.dotted = &object;
    }

    vec3 place_;
    // scale_ is computed from reach_ and must stay behind it, as members are initialised in the
    // order of their declaration.
    float reach_, scale_ = half / reach_;
    quat toEye_ = glm::inverse(rotationOf(50, -44));
    std::vector<Pixel> pixels_ = std::vector<Pixel>(4 * half * half);
};

std::string dottedAt(const vec3& place, float reach, const std::vector<MeshRenderer*>& shown) {
    DottedPicture picture(place, reach);
    for (const MeshRenderer* renderer : shown) picture.draw(*renderer);
    return picture.dotted();
}

using Flicker = WorldTest;

TEST_F(Flicker, IsSeenOnNoVehicle) {
    for (const char* folder : {"vehicles", "building modules/level1/traffic"})
        for (Template recipe : engine.resources.loadAll(folder))
            for (float yaw : {0.0f, 180.0f}) {
                SceneObject* vehicle = scene().spawn(recipe, vec3(0), yawRotation(yaw));
                EXPECT_EQ(dottedAt(vec3(0, 1, 0), 4, vehicle->allInChildren<MeshRenderer>()), "") << recipe->path;
                // Removed before the next one is spawned at the same spot.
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
            // The car is taken along and the world gets ten frames before the picture is drawn
            // from the meshes that are on the stage by then.
            car().setPosition(place);
            frames(10);
            EXPECT_EQ(dottedAt(place, 12, engine.stage.meshes), "") << "at " << i << ", " << j;
        }
}

}  // namespace
