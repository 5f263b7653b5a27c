/*
 * Draws each vehicle's model into a small picture by plain arithmetic and registers it under a
 * name. addVehiclePictures hands over one function per vehicle; when run, it has pictureOf turn
 * the model's triangles towards the eye, light them, fit them to the picture and pass them to a
 * Sketch. The Sketch keeps the nearest colour for each pixel at double size, then finished()
 * shrinks that and adds the rim. Every triangle has to be in before finished() is called, as it
 * reads the image as it stands.
 */
#include "content/interface/vehiclePictures.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <string>

#include "content/vehicles/vehicleModels.h"
#include "content/vehicles/vehicleRow.h"
#include "core/keys.h"
#include "platform/widgets/sprite.h"

/// The models themselves are drawn, in memory: so a list of a hundred vehicles needs no camera, and works without
/// graphics.
namespace content {

namespace {

using platform::Colour;
using platform::Image;
using platform::mat4;
using platform::vec2;
using platform::vec3;
using platform::vec4;

constexpr int width = 128, height = 88, margin = 5;  // pixels
// Each pixel is the mean of 2 x 2 finer ones, so alpha has five steps: 0, 63, 127, 191 and 255.
constexpr int finer = 2;                             // drawn so much larger, then shrunk: smooth edges

struct Corner {
    vec3 place;  // pixels; z grows away from the viewer
    // A factor for the colour; it may exceed 1, as lit() clamps the product.
    float light;
    Colour colour;
};

class Sketch {
public:
    void triangle(const Corner& a, const Corner& b, const Corner& c) {
        const auto cross = [](vec3 from, vec3 to, vec3 point) {
            return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
        };
        const float area = cross(a.place, b.place, c.place);
        // Seen edge-on it covers nothing, and the shares below would be divided by almost zero.
        if (std::abs(area) < 0.01f) return;
        const vec3 low = glm::min(a.place, glm::min(b.place, c.place)),
                   high = glm::max(a.place, glm::max(b.place, c.place));
        for (int y = std::max(0, int(low.y)); y <= std::min(image_.height - 1, int(high.y)); ++y)
            for (int x = std::max(0, int(low.x)); x <= std::min(image_.width - 1, int(high.x)); ++x) {
                const vec3 pixel(float(x) + 0.5f, float(y) + 0.5f, 0);
                // The area carries the sign of the winding, so inside the triangle the shares are
                // positive whichever way round the corners go. Front and back faces are both
                // drawn, and depth alone decides between them.
                const float shareA = cross(b.place, c.place, pixel) / area,
                            shareB = cross(c.place, a.place, pixel) / area;
                const float shareC = 1 - shareA - shareB;
                if (shareA < 0 || shareB < 0 || shareC < 0) continue;
                const float depth = shareA * a.place.z + shareB * b.place.z + shareC * c.place.z;
                float& nearest = depth_[size_t(y) * image_.width + x];
                if (depth >= nearest) continue;
                nearest = depth;
                // Light blends between the corners, but the colour is that of the first corner
                // alone.
                image_.at(x, y) = lit(a.colour, shareA * a.light + shareB * b.light + shareC * c.light);
            }
    }

    /// Shrunk, and with a dark rim, as all pictures of the interface have one.
    Image finished() const {
        Image small(width, height);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) small.at(x, y) = average(x * finer, y * finer);
        Image rimmed(width, height);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) rimmed.at(x, y) = overRim(small, x, y);
        return rimmed;
    }

private:
    static Colour lit(Colour colour, float light) {
        const auto channel = [&](uint8_t value) { return uint8_t(std::clamp(float(value) * light, 0.0f, 255.0f)); };
        return {channel(colour.red), channel(colour.green), channel(colour.blue), 255};
    }
    Colour average(int x, int y) const {
        vec3 colours(0);
        int covered = 0;
        for (int dy = 0; dy < finer; ++dy)
            for (int dx = 0; dx < finer; ++dx)
                if (const Colour colour = image_.at(x + dx, y + dy); colour.alpha) {
                    colours += vec3(colour.red, colour.green, colour.blue);
                    ++covered;
                }
        // Only covered pixels count, or the transparent black would darken the edges. With one of
        // four covered the colour stays whole and alpha is 63; with none, the 1 avoids a division
        // by zero.
        colours /= float(std::max(covered, 1));
        return {uint8_t(colours.r), uint8_t(colours.g), uint8_t(colours.b), uint8_t(255 * covered / (finer * finer))};
    }
    // The strongest alpha within two pixels becomes the new one, and the picture is laid over the
    // rim colour by its own alpha. An empty pixel beside a full one thus turns into opaque rim,
    // while a full one keeps its colour. The rim fits into the margin around the vehicle.
    static Colour overRim(const Image& picture, int x, int y) {
        constexpr int rimWidth = 2;
        constexpr vec3 rim(18, 23, 58);
        uint8_t near = 0;
        for (int j = std::max(0, y - rimWidth); j <= std::min(height - 1, y + rimWidth); ++j)
            for (int i = std::max(0, x - rimWidth); i <= std::min(width - 1, x + rimWidth); ++i)
                near = std::max(near, picture.at(i, j).alpha);
        const Colour own = picture.at(x, y);
        const vec3 colour = glm::mix(rim, vec3(own.red, own.green, own.blue), float(own.alpha) / 255);
        return {uint8_t(colour.r), uint8_t(colour.g), uint8_t(colour.b), near};
    }

    Image image_{width * finer, height* finer, {0, 0, 0, 0}};
    // Farther than what is drawn, so the first triangle on a pixel wins; laid out row by row.
    std::vector<float> depth_ = std::vector<float>(size_t(width) * height * finer * finer, 1e9f);
};

/// The vehicle from ahead and above, a little from the side.
Image pictureOf(int rarity, int number) {
    const platform::Model& model = vehicleModel(rarity, number);
    const auto paints = vehiclePalette(rarity, number);
    const mat4 view = glm::mat4_cast(glm::inverse(platform::rotationOf(28, 138)));
    const vec3 sun = glm::normalize(vec3(0.35f, 1, 0.55f));

    std::vector<mat4> poses;
    std::vector<Corner> corners;
    vec3 low(1e9f), high(-1e9f);
    for (const platform::ModelPart& part : model.parts) {
        const mat4 own = glm::translate(mat4(1), part.position) * glm::mat4_cast(part.rotation);
        // A parent must come before its children in the list, as its pose is looked up here.
        // Skipped parts add a pose too, so that indices stay those of model.parts.
        poses.push_back(part.parent < 0 ? mat4(1) : poses[part.parent] * own);
        const bool isOptional = part.tag.starts_with("update") || part.tag == "Helm";  // won or seated later
        if (!part.mesh || isOptional) continue;
        for (const uint32_t index : part.mesh->indices) {
            const platform::MeshVertex& vertex = part.mesh->vertices[index];
            // The 0 keeps translation out of a direction. The view is left out as well, so the sun
            // is fixed to the vehicle and not to the eye.
            const vec3 normal(poses.back() * vec4(vertex.normal, 0));
            const vec3 place(view * poses.back() * vec4(vertex.position, 1));
            // From 0.62 turned away from the sun to 1.12 facing it, times the vertex's own shade.
            corners.push_back({place, vertex.shade * (0.62f + 0.5f * std::max(0.0f, glm::dot(normal, sun))),
                               paints->image().at(vertex.slot, 0)});
            // Only drawn parts are measured, so optional ones don't make the vehicle smaller.
            low = glm::min(low, place), high = glm::max(high, place);
        }
    }
    const vec2 room(width - 2 * margin, height - 2 * margin), size(high - low);
    // One scale for both directions keeps the proportions. A vehicle of 4 x 3 units in the room of
    // 118 x 78 pixels could take 29.5 or 26 a unit; the smaller fits both, doubled to 52 for the
    // finer image.
    const float scale = finer * std::min(room.x / size.x, room.y / size.y);
    // Twice the middle; it is halved where it is used.
    const vec2 middle(low + high);
    for (Corner& corner : corners) {
        const vec2 place = (vec2(corner.place) - middle / 2.0f) * scale;
        // Image rows count downwards, so y is turned over. z keeps its unscaled units, as depths
        // are only compared with each other.
        corner.place = {width * finer / 2.0f + place.x, height * finer / 2.0f - place.y, corner.place.z};
    }
    Sketch sketch;
    for (size_t i = 0; i + 2 < corners.size(); i += 3) sketch.triangle(corners[i], corners[i + 1], corners[i + 2]);
    return sketch.finished();
}

}  // namespace

void addVehiclePictures(platform::Sprites& sprites) {
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (size_t number = 0; number < vehicleRows(rarity).size(); ++number)
            sprites.add("vehicle." + std::to_string(rarity) + "." + std::to_string(number),
                        [=] { return platform::spriteOf(pictureOf(rarity, static_cast<int>(number))); });
}

}  // namespace content
