/// Lays models side by side in one picture, in rows from the upper left, at one scale:
///     viewer FILE.png [turn=DEGREES] [grey] [police] PATH...
/// In grey all are of one colour, which shows whether their shapes tell them apart. Vehicles of the collection can also
/// be looked at as the police of a match drive them.
/// A PATH is a template such as "vehicles/rare3", or a folder of them that ends in "/".
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "content/content.h"
#include "core/layers.h"
#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/image/png.h"
#include "platform/render/camera.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/renderer.h"
#include "vehicles/dressedVehicle.h"

using namespace platform;

namespace {

/// What an object fills, along the given directions.
Bounds extentOf(SceneObject& root, const vec3& right, const vec3& up) {
    // The box starts inside out, so the first vertex sets both ends. Without one, min.x stays
    // above max.x and the last line gives a plain Bounds instead.
    Bounds all{vec3(1e9f), vec3(-1e9f)};
    for (MeshRenderer* renderer : root.allInChildren<MeshRenderer>())
        for (const MeshVertex& vertex : renderer->mesh ? renderer->mesh->vertices : std::vector<MeshVertex>()) {
            // Taken relative to the root, so the extent still holds once the object is moved,
            // though not once it is turned.
            vec3 place = renderer->object().toWorld(vertex.position) - root.position();
            // The dot products tell how far the vertex lies along each direction. Depth is left at
            // 0, since the layout needs just the width and height in the picture.
            vec3 seen(place.x * right.x + place.y * right.y + place.z * right.z,
                      place.x * up.x + place.y * up.y + place.z * up.z, 0);
            for (int i = 0; i < 3; ++i)
                all.min[i] = std::min(all.min[i], seen[i]), all.max[i] = std::max(all.max[i], seen[i]);
        }
    return all.min.x > all.max.x ? Bounds() : all;
}

// Asks the vehicle itself for its engine, so it must already be in a scene. Nothing here checks
// that the object is a vehicle.
void dressAsPolice(SceneObject& vehicle) {
    game::showPoliceLights(vehicle, vehicle.engine().resources.load("royale/policeLights"), true);
    game::setMysteryCopTexture(vehicle, true);
    game::paintModel(vehicle, {vec4(0.2f, 0.35f, 0.86f, 1), vec4(0.09f, 0.16f, 0.43f, 1)});
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return std::fprintf(stderr, "viewer FILE.png [turn=DEGREES] [grey] [police] PATH...\n"), 2;
    Engine engine;
    content::addContent(engine);
    // The ratio 1600 to 1000 is the 1.6 in the choice of columns and half of the 3.2 in the camera
    // size, so change them together.
    engine.device.setScreenSize(1600, 1000);
    auto window = Window::open({.width = 1600, .height = 1000, .visible = false}, engine.device, engine.log);
    if (!window) return 1;
    engine.device.qualityLevel = 1;

    SceneObject& sun = engine.scene.make("sun");
    sun.setRotation(rotationOf(48, 12));
    sun.add<Light>();
    SceneObject& eye = engine.scene.make("camera");
    // The rotation has to be set before the models are measured, because their extents are taken
    // along the right and up of this camera.
    eye.setRotation(rotationOf(40, -45));
    Camera& camera = eye.add<Camera>();
    camera.orthographic = true;
    camera.background = {0.72f, 0.74f, 0.70f, 1};
    camera.layers &= ~(1u << game::ignore);

    float turn = 0;
    bool isGrey = false, isPolice = false;
    std::vector<Template> templates;
    // All arguments are read before anything is spawned, so the options may stand before, between
    // or after the paths. A path without a template is reported and passed over.
    for (int i = 2; i < count; ++i) {
        std::string path = arguments[i];
        if (path.rfind("turn=", 0) == 0)
            turn = static_cast<float>(std::atof(path.c_str() + 5));
        else if (path == "grey")
            isGrey = true;
        else if (path == "police")
            isPolice = true;
        else if (path.back() == '/')
            for (Template found : engine.resources.loadAll(path.substr(0, path.size() - 1))) templates.push_back(found);
        else if (Template found = engine.resources.load(path))
            templates.push_back(found);
        else
            std::fprintf(stderr, "There is no template %s\n", path.c_str());
    }
    if (templates.empty()) return 1;

    struct Shown {
        SceneObject* object;
        Bounds extent;
    };
    std::vector<Shown> all;
    vec3 cell(0);
    // Spawned at the origin and turned at once, since the extent is measured right afterwards and
    // would not fit a later turn.
    for (Template recipe : templates) {
        SceneObject* object = engine.scene.spawn(recipe, vec3(0), yawRotation(turn));
        if (!object || object->isDestroyed()) continue;
        if (isGrey)
            for (MeshRenderer* renderer : object->allInChildren<MeshRenderer>()) {
                renderer->setSharedMaterial(makeMaterial(nullptr));
                renderer->material().colour = {0.5f, 0.5f, 0.5f, 1};
            }
        if (isPolice) dressAsPolice(*object);
        // Measured after the dressing, so that what it adds to the model counts as well.
        all.push_back({object, extentOf(*object, eye.right(), eye.up())});
        // One cell size serves all models, the widest and the tallest each setting one side. A
        // width of 2 gives a cell of 2 * 1.08 + 0.1 = 2.26.
        for (int i = 0; i < 2; ++i) cell[i] = std::max(cell[i], all.back().extent.size()[i] * 1.08f + 0.1f);
        size_t triangles = 0;
        for (MeshRenderer* renderer : object->allInChildren<MeshRenderer>(true))
            triangles += renderer->mesh ? renderer->mesh->indices.size() / 3 : 0;
        std::printf("%2zu  %s: %zu triangles\n", all.size(), recipe->path.c_str(), triangles);
    }
    // Chosen so that the grid comes near the shape of the picture. Ten models in square cells give
    // sqrt(16) = 4 columns, and then (10 + 3) / 4 = 3 rows.
    int columns = std::max(1, static_cast<int>(std::lround(std::sqrt(all.size() * 1.6f * cell.y / cell.x))));
    // Tall cells can ask for more columns than there are models: two models in cells 1 wide and 4
    // high give 4, cut here to 2.
    columns = std::min(columns, static_cast<int>(all.size()));
    int rows = (static_cast<int>(all.size()) + columns - 1) / columns;
    for (size_t i = 0; i < all.size(); ++i) {
        vec3 middle = all[i].extent.centre();
        // Cells are counted from the middle of the grid. With 4 columns and 3 rows the first model
        // gets -1.5 cells across and 1 cell up, and subtracting its middle centres the shape
        // rather than its origin.
        float x = (i % columns + 0.5f - columns / 2.0f) * cell.x - middle.x;
        float y = (rows / 2.0f - i / columns - 0.5f) * cell.y - middle.y;
        // On the ground plan, so that all of them stand upon it.
        vec3 back = normalized(vec3(eye.forward().x, 0, eye.forward().z));
        // A step along the ground rises in the picture just by the sine of the camera's pitch,
        // which is -forward.y. Dividing by it makes up for that: at 40 degrees a rise of 1 takes
        // about 1.56 along the ground.
        all[i].object->setPosition(eye.right() * x + back * (y / -eye.forward().y));
    }
    // Half the height of the view, so the width is divided by 2 * 1.6. For 4 columns and 3 rows of
    // unit cells the larger of 1.5 and 1.25 counts, with 2 percent of margin.
    camera.size = std::max(rows * cell.y / 2, columns * cell.x / 3.2f) * 1.02f;
    camera.farPlane = 4000;
    // The origin, around which the grid is laid, stays in the middle of the picture. The distance
    // does not change the scale, as the camera is orthographic.
    eye.setPosition(eye.forward() * -1500.0f);

    SceneObject& ground = engine.scene.make("ground");
    ModelBuilder plate;
    plate.box(0, {0, -0.52f, 0}, {3000, 0.5f, 3000});
    showModel(ground, plate.build(), makeMaterial(nullptr));
    // The same colour as the camera's background.
    ground.get<MeshRenderer>()->material().colour = {0.72f, 0.74f, 0.70f, 1};

    Renderer renderer(engine.stage);
    renderer.draw();
    if (writePng(arguments[1], renderer.picture())) return 0;
    std::fprintf(stderr, "%s cannot be written\n", arguments[1]);
    return 1;
}
